/*
 * Posts touches and key releases to the director's dispatcher, runs a frame, and compares the
 * calls that the listening layers got with an expected string. The pads of a test share one log,
 * and send() returns only what was noted since the last look, so an expectation fixes both who is
 * called and in which order. Tests steer the pads by changing their claim, their swallowing, or
 * the work they do in the middle of a callback.
 */
#include "EngineFixture.h"

class Pad : public Layer {
public:
    static Pad *create() { return createRef<Pad>(); }
    bool onTouchBegan(const Touch &touch) override {
        say("began", touch);
        // Work runs before claims is read, so a callback can change the tree, the pad's settings
        // and even its own answer while the dispatch is still going on.
        if (work) work();
        return claims;
    }
    void onTouchMoved(const Touch &touch) override { say("moved", touch); }
    void onTouchEnded(const Touch &touch) override {
        say("ended", touch);
        if (work) work();
    }
    void onTouchCancelled(const Touch &touch) override { say("cancelled", touch); }
    // Entries look like "f-began0": name, phase and touch id. The log has to be set before the
    // first touch arrives.
    void say(const char *what, const Touch &touch) {
        log->push_back(getName() + "-" + what + std::to_string(touch.id));
    }
    std::vector<std::string> *log = nullptr;
    std::function<void()> work;
    bool claims = true;
};

class TouchTest : public EngineTest {
protected:
    using Phase = TouchDispatcher::Phase;
    RefPtr<Pad> pad(const char *name, int z = 0, Node *parent = nullptr) {
        const RefPtr<Pad> made = add<Pad>(z, parent);
        made->setName(name);
        made->log = &log;
        made->setTouchEnabled(true);
        return made;
    }
    std::string send(Phase phase, int id = 0, Vec2 at = {1, 1}) {
        director.touches().post(phase, id, at);
        step();
        return noted();
    }
};

TEST_F(TouchTest, FrontMostFirstAsDrawn) {
    const RefPtr<Pad> back = pad("back", -1), low = pad("low", 1), high = pad("high", 5), second = pad("second", 1);
    const RefPtr<Pad> inner = pad("inner", 99, low), under = pad("under", -1, high);
    const RefPtr<Node> hiding = add(9);
    const RefPtr<Pad> hidden = pad("hidden", 0, hiding);
    hiding->setVisible(false);
    for (const auto &each : {back, low, high, second, inner, under, hidden}) each->claims = false;
    // Nobody claims, so the touch visits all, front to back. A negative z puts under behind its
    // parent high. The 99 of inner counts only inside low, which lies behind second because it was
    // added earlier with the same z.
    EXPECT_EQ(send(Phase::Began), "high-began0 under-began0 second-began0 inner-began0 low-began0 back-began0");
    low->setLocalZOrder(6);
    high->removeFromParent();
    EXPECT_EQ(send(Phase::Began), "inner-began0 low-began0 second-began0 back-began0");
}

TEST_F(TouchTest, ClaimsAndSwallowing) {
    const RefPtr<Pad> back = pad("b"), front = pad("f");
    EXPECT_EQ(send(Phase::Began), "f-began0");
    EXPECT_EQ(send(Phase::Moved), "f-moved0");
    EXPECT_EQ(send(Phase::Ended), "f-ended0");
    // The end gave finger 0 free, so a move without a new beginning reaches nobody.
    EXPECT_EQ(send(Phase::Moved), "");
    front->work = [&] { front->setSwallowsTouches(false); }; // read after the claim
    EXPECT_EQ(send(Phase::Began), "f-began0 b-began0");
    EXPECT_EQ(send(Phase::Cancelled), "f-cancelled0 b-cancelled0");
    front->claims = false;
    front->setSwallowsTouches(true);
    front->work = nullptr;
    EXPECT_EQ(send(Phase::Began), "f-began0 b-began0"); // who doesn't claim swallows nothing
    EXPECT_EQ(send(Phase::Ended), "b-ended0");
}

TEST_F(TouchTest, FingersAreKeptApart) {
    const RefPtr<Pad> back = pad("b"), front = pad("f");
    EXPECT_EQ(send(Phase::Began, 0), "f-began0");
    // Refusing affects only touches that begin later: finger 1 goes on to b, while f keeps finger
    // 0.
    front->claims = false;
    EXPECT_EQ(send(Phase::Began, 1), "f-began1 b-began1");
    EXPECT_EQ(send(Phase::Moved, 0), "f-moved0");
    EXPECT_EQ(send(Phase::Moved, 1), "b-moved1");
    EXPECT_EQ(send(Phase::Ended, 0), "f-ended0");
    EXPECT_EQ(send(Phase::Ended, 1), "b-ended1");
    send(Phase::Began, 2);
    // b still holds the first touch with id 2 and is told of its cancellation before the new one
    // is offered. f had declined it and hears no cancel.
    EXPECT_EQ(send(Phase::Began, 2), "b-cancelled2 f-began2 b-began2"); // its end was lost
}

TEST_F(TouchTest, TouchesKnowTheirWay) {
    TouchListener *listener = TouchListener::create();
    Touch last;
    listener->onBegan = [&](const Touch &) { return true; };
    listener->onMoved = [&](const Touch &touch) { last = touch; };
    director.touches().add(listener, scene);
    for (const auto &[phase, x] : {std::pair{Phase::Began, 1.0f}, {Phase::Moved, 4.0f}, {Phase::Moved, 9.0f}})
        director.touches().post(phase, 3, {x, 0});
    step(); // all three in one frame
    // The delta counts from the previous move, 9 - 4 = 5. Moves of one frame must be handed on
    // singly; merging them would give 8.
    EXPECT_EQ(last.getStartLocation(), Vec2(1, 0));
    EXPECT_EQ(last.getDelta(), Vec2(5, 0));
}

TEST_F(TouchTest, ChangesDuringADispatch) {
    const RefPtr<Pad> back = pad("b"), front = pad("f");
    RefPtr<Pad> fresh;
    front->claims = false;
    // The new pad lies in front of both, yet it isn't offered a touch that is already under way.
    front->work = [&] { fresh = pad("new"); };
    EXPECT_EQ(send(Phase::Began), "f-began0 b-began0");
    fresh->removeFromParent();
    front->work = [&] { back->setTouchEnabled(false); };
    // b held finger 0 from the touch before, so that is cancelled first. Then f switches b off
    // before its turn comes.
    EXPECT_EQ(send(Phase::Began), "b-cancelled0 f-began0");
    back->setTouchEnabled(true);
    front->work = [&] { scene->removeAllChildren(); }; // itself too
    EXPECT_EQ(send(Phase::Began), "f-began0");
}

TEST_F(TouchTest, NodesMayRemoveThemselvesAndTheirParent) {
    for (const bool parentToo : {false, true}) {
        const RefPtr<Node> parent = add();
        Pad *last = pad("p", 0, parent);
        step();
        // Nothing in the test holds the pad once it has left the tree, and onTouchBegan still
        // reads claims afterwards, so something must keep it alive until the callback returns.
        last->work = [=] { (parentToo ? last->getParent() : last)->removeFromParent(); };
        EXPECT_EQ(send(Phase::Began), "p-began0");
        EXPECT_EQ(send(Phase::Ended), "");
        // Removing the pad alone leaves 0 children; removing the parent leaves the pad inside it,
        // so 1.
        EXPECT_EQ(parent->getChildrenCount(), parentToo);
        parent->removeFromParent();
    }
}

TEST_F(TouchTest, BackKeyStopsAtTheFirstWhoTakesIt) {
    struct Window : Layer {
        void onKeyReleased(KeyEvent &event) override {
            log->push_back(getName());
            if (takes && event.key == Key::Back) event.stopPropagation();
        }
        std::vector<std::string> *log;
        bool takes = true;
    };
    std::vector<RefPtr<Window>> windows;
    for (const char *name : {"low", "middle", "top"}) {
        RefPtr<Window> window = createRef<Window>();
        window->setName(name);
        window->log = &log;
        window->setKeyEnabled(true);
        scene->addChild(window);
        windows.push_back(window);
    }
    // The key passes top, is stopped by middle, and never gets to low.
    windows.back()->takes = false;
    director.touches().postKeyReleased(Key::Back);
    step();
    EXPECT_EQ(noted(), "top middle");
}
