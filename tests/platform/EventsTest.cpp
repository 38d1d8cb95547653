/*
 * Checks how named events reach their observers, above all when a handler changes the list of
 * observers while a post is going through it. Observers are told apart by address, so plain
 * integers of the fixture can stand for them. Handlers write to the shared log, and the order of
 * its entries is what gets compared.
 */
#include "EngineFixture.h"

class EventsTest : public EngineTest {
protected:
    Events events;
    int a = 0, b = 0, c = 0; // observers
    Events::Handler says(const char *text) {
        return [this, text](Ref *) { log.emplace_back(text); };
    }
};

TEST_F(EventsTest, ByNameWithAnObject) {
    events.observe(&a, "score", [&](Ref *object) {
        auto *number = dynamic_cast<Integer *>(object);
        log.push_back(number ? std::to_string(number->value()) : "none");
    });
    events.observe(&b, "other", says("wrong"));
    events.post("score", Integer::create(7));
    events.post("score", Text::create("7"));
    events.post("score");
    events.post("scores");
    EXPECT_EQ(noted(), "7 none none");
    // Same observer and same name: the new handler takes the place of the old one, which would
    // otherwise log another "none".
    events.observe(&a, "score", says("replaced"));
    events.post("score");
    EXPECT_EQ(noted(), "replaced");
}

TEST_F(EventsTest, ChangesDuringAPost) {
    const struct {
        const char *what;
        std::function<void()> work; // done by the first observer
        const char *first, *second; // posts
    } cases[] = {
        {"the removed are skipped", [this] { events.ignore(&c, "e"); }, "a b", "a b"},
        {"the new wait", [this] { events.observe(&log, "e", says("new")); }, "a b c", "a b c new"},
        {"it may remove itself", [this] { events.ignoreAll(&a); }, "a b c", "b c"},
        {"it may replace itself", [this] { events.observe(&a, "e", says("A")); }, "a b c", "A b c"},
        {"all may go", [this] { events.clear(); }, "a", ""},
        {"a post inside a post",
         [this] {
             events.ignore(&b, "e");
             events.post("inner");
         },
         "a inner c", "a inner c"},
    };
    for (const auto &row : cases) {
        events.clear();
        events.observe(&a, "e", [&](Ref *) {
            // Copied to the stack, since work may remove or replace the handler whose closure is
            // running.
            const auto work = row.work;
            log.emplace_back("a");
            work();
        });
        events.observe(&b, "e", says("b"));
        events.observe(&c, "e", says("c"));
        events.observe(&c, "inner", says("inner"));
        events.post("e");
        EXPECT_EQ(noted(), row.first) << row.what;
        // The second post shows what the change left behind, such as an observer added during the
        // first.
        events.post("e");
        EXPECT_EQ(noted(), row.second) << row.what;
    }
}

TEST_F(EventsTest, ObservingNodesAreHeldAndForgotten) {
    Events &shared = director.events();
    Node *node = Node::create();
    scene->addChild(node);
    // The handler gives up the scene's reference and drains the pool, yet uses the node
    // afterwards, so the post has to hold it until the handler returns. The second post then finds
    // nobody.
    shared.observe(node, "e", [this, node](Ref *) {
        node->removeFromParent();
        AutoreleasePool::drain();
        node->setName("still there");
        log.push_back("a");
    });
    // The frame empties the pool, which leaves the scene as the owner of the node.
    step();
    shared.post("e");
    shared.post("e");
    EXPECT_EQ(noted(), "a");
}
