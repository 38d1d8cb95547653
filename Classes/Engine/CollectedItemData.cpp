/*
 * Fills a record that has no setters, so it stays as created, and leaves it to the autorelease
 * pool: whoever needs it longer must retain it.
 */
#include "Engine/CollectedItemData.h"

CollectedItemData *CollectedItemData::create(int accNum, int totalItemNum, int arriveOrder, int itemCode, int PNGIndex,
                                             int direction) {
    auto *data = new CollectedItemData;
    data->accNum_ = accNum;
    data->totalItemNum_ = totalItemNum;
    data->arriveOrder_ = arriveOrder;
    data->itemCode_ = itemCode;
    data->PNGIndex_ = PNGIndex;
    data->direction_ = direction;
    AutoreleasePool::add(data);
    return data;
}
