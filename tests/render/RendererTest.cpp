/*
 * Checks the renderer in two ways, by counting its draws and by looking at colours. The batching
 * test runs on a renderer without a screen and bounds the draw calls of a full board. The pixel
 * tests draw into a real 100 x 100 window: they put nodes into the scene, call draw(), and only
 * then look at points, because expect() reads the copy of the pixels that draw() took last.
 */
#include "SceneFixture.h"

#include "platform/scene/Clipping.h"
#include "platform/scene/Label.h"
#include "platform/scene/ProgressBar.h"
#include "platform/scene/RenderTexture.h"

class BatchTest : public SceneTest {};

TEST_F(BatchTest, ABoardAndItsTextsShareFewDraws) {
    director.setDesignSize({720, 1280});
    writePicture("background.png", 720, 1280, Color::White);
    for (int i = 0; i < 6; ++i) writePicture("piece" + std::to_string(i) + ".png", 148, 148, Color::White);
    writePicture("glow.png", 64, 64, Color::White);
    scene->addChild(Sprite::create("background.png"));
    for (int i = 0; i < 81; ++i) {
        Node *cell = Node::create();
        cell->setPosition(60 + static_cast<float>(i % 9) * 74, 300 + static_cast<float>(i / 9) * 74);
        cell->addChild(Sprite::create("piece" + std::to_string(i % 6) + ".png"));
        Sprite *glow = Sprite::create("glow.png");
        glow->setBlendFunc(BlendFunc::Additive);
        cell->addChild(glow);
        cell->addChild(Label::create({TestFont, 20, 2}, std::to_string(i)));
        ClippingNode *window = ClippingNode::create(Polygon::create({{0, 0}, {9, 0}, {9, 9}, {0, 9}}));
        window->addChild(Sprite::create("piece0.png"));
        cell->addChild(window);
        scene->addChild(cell);
    }
    step();
    // Two kinds of blending, text, clipping and seven pictures alternate within each of the 81
    // cells, yet none of them may cost a draw per cell.
    EXPECT_LE(counting.drawCalls(), 3);
    // Few draws would also come from leaving things out. At one quad each for piece, glow, digit
    // and clipped piece the cells give 4 * 81 = 324, and the background makes it 325.
    EXPECT_GT(counting.quadCount(), 4 * 81);
}

class PixelTest : public ScreenTest {
protected:
    void SetUp() override {
        // Has to go first, as it makes the folder that the pictures are written to.
        ScreenTest::SetUp();
        // Pictures hang centred on their position, so one of 20 x 20 put at (20, 20) covers 10 to
        // 30 both ways.
        writePicture("red.png", 20, 20, {255, 0, 0, 255});
        writePicture("half.png", 20, 20, {0, 0, 255, 128});
    }
};

TEST_F(PixelTest, Blends) {
    put("red.png", {20, 20});
    put("half.png", {20, 20});
    put("red.png", {60, 20});
    put("half.png", {60, 20})->setBlendFunc(BlendFunc::Additive);
    put("red.png", {20, 60})->setOpacity(128);
    put("red.png", {60, 60})->setProgram(Program::grey());
    put("red.png", {90, 60})->setBlendFunc({0, 0}); // none of the usual: as the driver does it
    draw();
    // Blue with alpha 128 leaves 127 / 255 of the red below it, which is 127, and adds 128 of its
    // own.
    expect(20, 20, {127, 0, 128}, "over");
    // Additive keeps the whole red and adds 255 * 128 / 255 = 128 of blue.
    expect(60, 20, {255, 0, 128}, "light");
    expect(20, 60, {128, 0, 0}, "faded");
    // Red weighs 0.299 in the common luma formula, and 0.299 * 255 is about 76 for all three
    // channels.
    expect(60, 60, {76, 76, 76}, "grey");
    expect(90, 60, Dark, "nothing");
    expect(40, 20, Dark, "between");
}

TEST_F(PixelTest, ProgramsGetTheirUniformsAndBrokenOnesStillDraw) {
    struct Painted : Sprite {
        Uniforms values{{"u_tone", {0, 1, 0}}};
        // Hands out a pointer, so the values are a member and last as long as the sprite.
        const Uniforms *uniforms() override { return &values; }
    };
    for (const char *text : {"uniform vec3 u_tone; void main() { gl_FragColor = vec4(u_tone, 1.0); }", "rubbish"}) {
        scene->removeAllChildren();
        Painted *sprite = createRef<Painted>(std::string_view("red.png"));
        sprite->setProgram(Program::create(text));
        sprite->setPosition(50, 50);
        scene->addChild(sprite);
        draw();
        // The first letter tells the two texts apart. The valid one paints u_tone, green; the one
        // that can't compile must leave the sprite in its own red.
        expect(50, 50, *text == 'u' ? Color{0, 255, 0} : Red, text);
    }
}

TEST_F(PixelTest, Clips) {
    // Fills the screen with red through the stencil and names the points that stay red: (10, 10)
    // lies inside the stencils used below, (50, 50) outside. "in " keeps its space when it stands
    // alone, so the expected strings have it too.
    const auto lit = [&](Node *stencil, bool inverted, float threshold) {
        scene->removeAllChildren();
        ClippingNode *clip = ClippingNode::create(stencil);
        clip->setInverted(inverted);
        clip->setAlphaThreshold(threshold);
        clip->addChild(ColorLayer::create(Red, {100, 100}));
        scene->addChild(clip);
        draw();
        const auto red = [&](int x, int y) { return pixels[((99 - y) * 100 + x) * 4] == 255; };
        return std::string(red(10, 10) ? "in " : "") + (red(50, 50) ? "out" : "");
    };
    const auto picture = [&](const char *name) {
        Sprite *sprite = Sprite::create(name);
        sprite->setPosition(10, 10);
        return sprite;
    };
    EXPECT_EQ(lit(nullptr, false, 1), "in out");
    EXPECT_EQ(lit(Polygon::create({{0, 0}, {0, 20}, {20, 20}, {20, 0}}), false, 1), "in ");
    EXPECT_EQ(lit(Polygon::create({{0, 0}, {0, 20}, {20, 20}, {20, 0}}), true, 1), "out");
    EXPECT_EQ(lit(picture("red.png"), false, 1), "in ");
    EXPECT_EQ(lit(picture("red.png"), true, 1), "out");
    // Alpha 128 is 128 / 255, about 0.502: over a threshold of 0.4 and so let through, under 0.6
    // and so cut away.
    EXPECT_EQ(lit(picture("half.png"), false, 0.4f), "in ");
    EXPECT_EQ(lit(picture("half.png"), false, 0.6f), "");

    // Within another stencil only what both let through.
    ClippingNode *outer = ClippingNode::create(picture("red.png"));
    // Without a parent put() would add the sprite to the scene, so a throwaway node takes it until
    // the next line detaches it. The outer stencil spans x from 0 to 20 and this one from 8 to 28,
    // which leaves 8 to 20 in common.
    ClippingNode *inner = ClippingNode::create(put("red.png", {18, 10}, Node::create()));
    inner->getStencil()->removeFromParent();
    inner->addChild(ColorLayer::create(Red, {100, 100}));
    outer->addChild(inner);
    scene->removeAllChildren();
    scene->addChild(outer);
    put("half.png", {80, 80}); // later nodes aren't clipped
    draw();
    expect(15, 10, Red, "both");
    expect(4, 10, Dark, "outer only");
    expect(25, 10, Dark, "inner only");
    expect(80, 80, {0, 0, 128}, "after");
}

TEST_F(PixelTest, ProgressShowsItsShare) {
    struct Case {
        ProgressBar::Type type;
        Vec2 middle;
        float percentage;
        const char *shown; // the quarters in sight: upper left, upper right, lower left, lower right
    };
    using enum ProgressBar::Type;
    // A bar fills from its midpoint: at 50 percent x = 0 shows the left half and x = 1 the right.
    // Radial runs clockwise from the top, so 25 is the upper right quarter and 75 lacks just the
    // upper left.
    const Case cases[] = {
        {Bar, {0, 0}, 0, "...."},           {Bar, {0, 0}, 50, "#.#."},          {Bar, {1, 0}, 50, ".#.#"},
        {Radial, {0.5f, 0.5f}, 25, ".#.."}, {Radial, {0.5f, 0.5f}, 75, ".###"}, {Radial, {0.5f, 0.5f}, 100, "####"},
    };
    for (const Case &c : cases) {
        scene->removeAllChildren();
        ProgressBar *bar = ProgressBar::create(Sprite::create("red.png"));
        bar->setType(c.type);
        bar->setMidpoint(c.middle);
        // Only the width follows the percentage, so the upper and lower quarter of a side appear
        // together.
        bar->setBarChangeRate({1, 0});
        bar->setPercentage(c.percentage);
        bar->setPosition(50, 50);
        scene->addChild(bar);
        draw();
        std::string shown;
        for (const auto &[x, y] : {std::pair(45, 55), {55, 55}, {45, 45}, {55, 45}})
            shown += pixels[((99 - y) * 100 + x) * 4] == 255 ? '#' : '.';
        EXPECT_EQ(shown, c.shown) << c.percentage;
    }
}

TEST_F(PixelTest, ACaptureLooksLikeWhatItShows) {
    Node *model = Node::create();
    put("red.png", {10, 30}, model);
    put("half.png", {30, 10}, model);
    RenderTexture *copy = RenderTexture::create(40, 40);
    copy->capture(model);
    copy->setPosition(50, 50);
    scene->addChild(ColorLayer::create({0, 255, 0, 255}));
    scene->addChild(copy);
    draw();
    // The copy has its lower left corner at (50, 50), so the red at (10, 30) of the model shows up
    // at (60, 80).
    expect(60, 80, Red, "upper left");
    // 127 / 255 of the green comes through. Applying alpha a second time on the way through the
    // texture would halve the blue to about 64.
    expect(80, 60, {0, 127, 128}, "lower right, still see-through");
    expect(60, 60, {0, 255, 0}, "empty");
}

TEST_F(PixelTest, PicturesComeBackWithANewContext) {
    put("red.png", {50, 50});
    draw();
    // Sets up the same renderer anew while the sprite stays in the scene, so the second draw shows
    // red only if the picture reaches the new context.
    ASSERT_TRUE(screen->initGL());
    draw();
    expect(50, 50, Red);
}
