/*
 * Declares the rows of a store list for products of one type: a table that is its own data source
 * and the cell that shows one product. The table holds product ids, and the cell takes an id
 * through updateContent, with separate fillers for big and small cells.
 */
#pragma once

#include "platform/scene/ScrollView.h"

#include <string>
#include <vector>

class Label;
class SimpleButton;
class Sprite;

// All products below each other, after an empty row that keeps the window's top free.
class GoldMallTable : public Node, public TableDataSource {
public:
    static GoldMallTable *create(int productType, float margin) {
        return createRef<GoldMallTable>(productType, margin);
    }
    bool init(int productType, float margin);
    // The type is kept as a plain number, and 0 stands until init has set one.
    int getTableType() const { return productType_; }
    // Counts products, not rows: the empty row at the top is left out.
    int getCellNum() const { return int(products_.size()); }

    Size tableCellSize(TableView *table, int index) override;
    TableCell *tableCellAt(TableView *table, int index) override;
    int tableCellCount(TableView *table) override;

private:
    // Row 0 is the empty one, so products take rows 1 up to their count. With 3 products, rows 1
    // to 3 pass while 0 and 4 fail, and an empty list has no product row.
    bool isProduct(int row) const { return row > 0 && row <= getCellNum(); }
    std::vector<std::string> products_;
    int productType_ = 0;
};

class GoldMallCell : public TableCell {
public:
    static GoldMallCell *create(TableView *table, int productType) {
        return createRef<GoldMallCell>(table, productType);
    }
    bool init(TableView *table, int productType);
    void updateContent(const std::string &productId);
    void addBigCellCommodity(const std::string &productId);
    void addSmallCellCommodity(const std::string &productId);
    void onBuyButtonPressed(Ref *sender);
    bool getIsBig() const { return isBig_; }

private:
    bool isBig_ = false;
    int productType_ = 0;
    std::string productId_;
    // Below this cell.
    Sprite *background_ = nullptr;
    SimpleButton *buyButton_ = nullptr;
    Node *content_ = nullptr;
    Label *price_ = nullptr;
};
