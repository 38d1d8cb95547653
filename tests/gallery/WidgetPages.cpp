/*
 * Fills gallery pages with the game's widgets so that they can be seen and tried by hand: buttons,
 * switches, a popup window, a message box, toasts, labels, a list and shader sprites. Each page
 * function gets a page node and puts its widgets on it, but the window and the box go to the
 * page's parent. Effects that come to an end are started again by repeat().
 */
#include "Engine/BaseMsgBox.h"
#include "Engine/BasePopupWindow.h"
#include "Engine/CloudBackground.h"
#include "Engine/CountDownLabel.h"
#include "Engine/CustomTableView.h"
#include "Engine/EffectShaders.h"
#include "Engine/PopupMessage.h"
#include "Engine/SimpleButtonInScrollView.h"
#include "Engine/SwitchButton.h"
#include "Engine/ValueActions.h"
#include "gallery/Page.h"
#include "platform/base/Clock.h"

namespace {

// Null comes back as null, so calls can be nested and the check stays in one place.
SimpleButton *labelled(SimpleButton *button, const std::string &text, float size = 34) {
    if (button) button->setLabel(text, {Font, size, 3}, Color::White, Brown, {0.5f, 0.5f});
    return button;
}

} // namespace

void buttonsPage(Node *page) {
    const auto greet = [](Ref *) { PopupMessage::show("Pressed!"); };
    constexpr struct {
        const char *skin, *text;
        Vec2 place;
    } Skins[] = {
        {"green_big", "Play", {190, 1130}},  {"red_big", "Give up", {520, 1130}},
        {"blue_middle", "Map", {190, 1020}}, {"yellow_middle", "Buy", {520, 1020}},
        {"green_small", "Go", {95, 920}},    {"red_small", "No", {265, 920}},
        {"blue_wide", "Invite", {535, 920}}, {"yellow_long", "Claim all", {360, 820}},
    };
    for (const auto &[skin, text, place] : Skins)
        put(page, labelled(SimpleButton::create(std::string("UI/Button/") + skin + "_btn.png", greet, 0), text), place);

    title(page, "Wobbles                    Disabled              Light green", {360, 735});
    SimpleButton *wobbling = labelled(SimpleButton::create("UI/Button/green_middle_btn.png", greet, 0), "Look!");
    SimpleButton *disabled = labelled(SimpleButton::create("UI/Button/green_middle_btn.png", greet, 0), "Not yet");
    if (wobbling) wobbling->setVibrate(true);
    if (disabled) disabled->setDisabled(true, false);
    put(page, wobbling, {135, 670});
    put(page, disabled, {390, 670});
    put(page, labelled(SimpleButton::create(btnColor::LightGreen, {160, 83}, greet, 0), "Bonus"), {610, 670});

    title(page, "Switches", {360, 580});
    constexpr const char *Switches[] = {"music", "soud", "vibrate"};
    // The two pictures of a switch differ only in the digit at the end of the name. The middle
    // switch starts off, so both states are on show.
    for (int i = 0; i < 3; ++i) {
        const std::string name = std::string("window/pause/game_") + Switches[i];
        SwitchButton *button = SwitchButton::create(i, name + "1.png", name + "2.png");
        if (button) button->setOn(i != 1);
        put(page, button, {float(180 + i * 180), 490});
        put(page, SwitchIcon::create(i), {float(180 + i * 180), 350});
    }
    put(page, SimpleButton::create("window/common/btn_close.png", greet, 0), {360, 240});
}

namespace {

// init() runs the base class first and then hangs everything on its content layer, where the board
// sits at (0, 0) and the other places are counted from there. The cross and the claim button both
// end in onCloseButtonPressed().
class DemoWindow : public BasePopupWindow {
public:
    static DemoWindow *create(int style) { return createRef<DemoWindow>(style); }
    bool init(int style) {
        BasePopupWindow::init(style);
        Node *content = getContentLayer();
        put(content, Sprite::create("window/msgbox/msg_board.png"), {0, 0});
        put(content, Utility::createLabel({Font, 46, 3}, "Daily Gifts", Color::White, Brown), {0, 172});
        // The callback keeps a bare pointer to the window, which works because the button is put
        // into that window's own content.
        SimpleButton *close = SimpleButton::create(
            "window/common/btn_close.png", [this](Ref *sender) { onCloseButtonPressed(sender); }, 0);
        if (close) close->setTouchAreaScale(1.3f);
        put(content, close, {292, 205});
        // Three rows of six. Taking 2.5 from the column centres a row on x = 0, from -230 to 230.
        // Piece 8 is in column 2 of row 1, so it lands at (-46, 30).
        for (int i = 0; i < 18; ++i) {
            const Vec2 place{float(i % 6 - 2.5f) * 92, 94 - float(i / 6) * 64};
            Node *piece = put(content, Sprite::create(Pieces[i % 6]), place);
            if (piece) piece->setScale(0.52f);
            put(content, Utility::createLabel({Font, 24, 2}, "x" + std::to_string(i + 1), Color::White, Brown),
                place + Vec2(24, -20));
        }
        SimpleButton *claim =
            labelled(SimpleButton::create(
                         "UI/Button/green_middle_btn.png", [this](Ref *sender) { onCloseButtonPressed(sender); }, 0),
                     "Claim");
        put(content, claim, {0, -120});
        buttonVibrateWhilePopup(claim, 1, 1);
        addGoldBoardToTop();
        return true;
    }
};

} // namespace

// The page must already have a parent here. Order 10 puts the window above siblings with a lower
// one.
void windowPage(Node *page, int style) { page->getParent()->addChild(DemoWindow::create(style), 10); }

void boxPage(Node *page, int type) {
    BaseMsgBox *box = BaseMsgBox::create(type);
    box->setMessageContent("Leave the garden?",
                           "Your moves are lost, and so is the streak of 3 wins. Do you want to go on?");
    page->getParent()->addChild(box, 10);
}

void toastPage(Node *page) {
    repeat(page, 2.4f, [] { PopupMessage::show("No match there - try another way!"); });
}

namespace {

// Source and delegate of the list in one object. Each request builds a new cell; none is taken
// back from the table for reuse. It is a Ref so that the pool and the page can hold it.
class Rows : public Ref, public TableDataSource, public TableDelegate {
public:
    Size tableCellSize(TableView *, int) override { return {300, 70}; }
    int tableCellCount(TableView *) override { return 30; }
    TableCell *tableCellAt(TableView *table, int index) override {
        TableCell *cell = TableCell::create();
        // The button has no callback of its own. Indexes start at 0 and the numbers shown at 1,
        // here as well as in the message for a touched row.
        put(cell,
            labelled(SimpleButtonInTableView::create(table, "UI/Button/blue_small_btn.png", nullptr, 1),
                     std::to_string(index + 1), 26),
            {220, 35});
        put(cell, Utility::createLabel({Font, 28, 3}, "Level", Color::White, Brown), {80, 35});
        return cell;
    }
    void tableCellTouched(TableView *, TableCell *cell) override {
        PopupMessage::show("Row " + std::to_string(cell->getIndex() + 1));
    }
};

} // namespace

void textsPage(Node *page) {
    // Read once, so that the countdowns below are all set from the same moment.
    const int now = int(Clock::wallSeconds());
    title(page, "Countdowns", {360, 1200});
    const FontConfig font{Font, 40, 3};
    // 3725 seconds are 1 h 2 min 5 s, which puts a different number in each of the three fields.
    put(page,
        CountDownLabel::create(now + 3725, font, "%02d:%02d:%02d", Color::White, Brown, true, true, true, false, false),
        {180, 1140});
    // 90125 seconds are 1 day 1 h 2 min 5 s, and the second label gets twice that, so both styles
    // have to deal with more than a day.
    for (int style = 1; style <= 2; ++style) {
        CountDownLabel *label =
            CountDownLabel::create(now + 90125 * style, font, "", Color::White, Brown, true, true, false, false, false);
        label->setStyle(style);
        put(page, label, {540, 1220 - float(style) * 70});
    }

    title(page, "Counting and typing", {360, 1010});
    Label *number = Utility::createLabel({Font, 56, 4}, "0", Color::White, Green);
    put(page, number, {360, 950});
    // Counting takes 1.2 s of each 2.5 s, so the final number stands for 1.3 s before it starts
    // again from 0.
    repeat(number, 2.5f, [number] { number->runAction(UpdateNumberAction::create(1.2f, 0, 125800, "", " points")); });
    Label *words = Utility::createLabel({Font, 30, 0}, "", Brown, Brown);
    words->setDimensions(560, 90);
    put(page, words, {360, 860});
    repeat(words, 4, [words] {
        words->runAction(
            WordsPlayAction::create("Swap two neighbours: three of a kind in a line are picked at once.", 30));
    });

    title(page, "List", {190, 760});
    // The pool takes over the reference that new gave. The page gets the rows as its user object,
    // because the table goes on asking them for cells after this function has returned.
    auto *rows = new Rows;
    AutoreleasePool::add(rows);
    page->setUserObject(rows);
    CustomTableView *table = CustomTableView::create(rows, {300, 420});
    table->setDelegate(rows);
    table->reloadData();
    put(page, table, {40, 310});

    title(page, "Hint bubble", {530, 760});
    CloudBackground *cloud = CloudBackground::create("Tap me!", 0.9f, true);
    put(page, cloud, {530, 690});

    title(page, "Bloom, colour, water", {530, 580});
    auto *bloom = ShaderSpriteCreator<BloomSprite>::createSprite("Item/Target/item_4.png");
    put(page, bloom, {410, 510});
    // Up and down take 0.8 s each, together just the 1.6 s of the period, so the glow pulses
    // without a pause.
    repeat(bloom, 1.6f, [bloom] {
        bloom->runAction(act::sequence({BloomTo::create(0.8f, 1), BloomTo::create(0.8f, 0)}));
    });
    auto *hsv = ShaderSpriteCreator<HsvSprite>::createSprite("Item/Target/item_1.png");
    hsv->set(0.3f, 1, 1, 0);
    put(page, hsv, {530, 510});
    put(page, PoolShaderSprite::create("Item/Target/item_5.png"), {650, 510});
}
