/*
 * Shows a generator's emission: first bubbles, then a flash with splash and light, then one flying
 * picture for each throw. The bubbles are the generator's own children, while the flash, the light
 * and the flights hang on the level's stage and need their places turned into scene coordinates.
 * Those on the stage remove themselves when their actions end. Nothing is stored here, and the
 * change of pieces on the board is left to throwTo and onEmitArrived.
 */
#include "App/SoundModel.h"
#include "App/Utility.h"
#include "App/Utils.h"
#include "Blockers/Emitters/CandyGeneratorItem.h"
#include "Blockers/Emitters/Throws.h"
#include "Board/Board.h"
#include "Board/LevelStage.h"
#include "Engine/ParticleSystemExt.h"
#include "Engine/ShaderSprites.h"
#include "Engine/Show.h"
#include "Tiles/BaseTile.h"

#include <algorithm>

namespace {

constexpr int AboveBoard = 200, FlightZ = 199;
constexpr float FrameTime = 0.045f;

struct Tone {
    Color light;
    HsvParameter flash; // from the red film
};
// Indexed by getColor, so the rows must stay in the order of the colours and a new colour needs
// its own.
constexpr Tone Tones[] = {
    {{255, 255, 255}, {0, 1, 1}},
    {{219, 50, 20}, {0.9402f, 0.9256f, 1.012f}},
    {{224, 84, 19}, {0, 1, 1}},
    {{217, 155, 18}, {0.0514f, 1.0322f, 1.0241f}},
    {{29, 190, 22}, {0.251f, 0.8318f, 1.012f}},
    {{0, 100, 255}, {0.4863f, 1.2917f, 1.0241f}},
    {{216, 9, 241}, {0.7902f, 0.7136f, 1.0201f}},
};
constexpr int Blue = 5;

const std::string Folder = "Item/CandyGeneratorItem/effect/";

// Plays the frames once from _01 on: 12 at 0.045 s take 0.54 s, 4 take 0.18 s. Null when the first
// picture can't be loaded.
Sprite *addFilm(Node *parent, const std::string &name, int frames, const Tone &tone, Vec2 place, float scale) {
    HsvSprite *film = ShaderSpriteCreator<HsvSprite>::createSprite(Folder + name + "_01.png");
    if (!film) return nullptr;
    film->set(tone.flash);
    film->setPosition(place);
    film->setScale(scale);
    parent->addChild(film);
    film->runAction(act::sequence(
        {Utility::getFrameAnimate(Folder + name + "_%02d.png", 1, frames, FrameTime, 1), act::removeSelf()}));
    return film;
}

// A null film is allowed and gets no drops. The drops are the film's children, drawn behind it,
// and go when it goes.
void addSplash(Sprite *film, int color) {
    ParticleSystemExt *drops = film ? ParticleSystemExt::create(Folder + "water.plist") : nullptr;
    if (!drops) return;
    if (SpriteFrame *frame = Utility::getSpriteFrameByName(Folder + "water_" + num2str(color) + ".png"))
        drops->setDisplayFrame(frame);
    drops->setRandomFrame(2, 2);
    drops->setPosition({film->getContentSize().width / 2, film->getContentSize().height / 4});
    drops->setAutoRemoveOnFinish(true);
    // White at start and end leaves the drop picture's own colours as they are.
    drops->setStartColor({1, 1, 1, 1});
    drops->setEndColor({1, 1, 1, 1});
    drops->setStartColorVar({0, 0, 0, 0});
    drops->setStartSize(70);
    drops->setStartSizeVar(20);
    drops->setDuration(0.07f);
    drops->setBlendFunc(BlendFunc::Premultiplied);
    film->addChild(drops, -1);
}

void addLight(Node *stage, Vec2 place, int color) {
    Sprite *light = addPicture(stage, Folder + "effect_light.png", place, AboveBoard);
    if (!light) return;
    const Color tint = Tones[color].light;
    const int first = color == Blue ? 100 : 120, second = color == Blue ? 80 : 100;
    light->setScale(4);
    light->setColor(tint);
    light->setBlendFunc(BlendFunc::Additive);
    // The fades (0.08 + 0.4 + 0.32) and the scalings (0.08 + 0.08 + 0.64) both take 0.8 s, and the
    // wait removes the light at that moment; a new length has to go into all three.
    light->runAction(act::together({
        act::sequence({act::fadeTo(0.08f, first), act::fadeTo(0.4f, second), act::fadeTo(0.32f, 0)}),
        act::sequence({act::wait(0.8f), act::removeSelf()}),
        act::sequence({act::scaleTo(0.08f, 0.4f), act::scaleTo(0.08f, 4), act::scaleTo(0.64f, 8)}),
        act::sequence({act::tintTo(0.08f, Color::White), act::tintTo(0.12f, tint)}),
        act::moveBy(0.15f, {0, 88.8f}),
    }));
}

} // namespace

void CandyGeneratorItem::playBubbleParticles() {
    ParticleSystem *bubbles = addParticles(this, Folder + "bubble.plist", {CellSize / 2, 29.6f}, 3);
    if (bubbles) bubbles->setBlendAdditive(true);
}

void CandyGeneratorItem::playEmitAnimation() const {
    SoundModel::instance()->playEffectWithNumLimit("Music/Effect/BuilderEmit.mp3", 5, 100);
    Node *stage = LevelStage::instance().getNode();
    if (!stage) return;
    const int color = getColor();
    Node *carrier = Node::create();
    carrier->setPosition(LevelStage::inScene(this, {CellSize / 2, 111}));
    // Without this the carrier's fade wouldn't reach the films.
    carrier->setCascadeOpacityEnabled(true);
    stage->addChild(carrier, AboveBoard);
    // The fade is over after 0.55 s and the growth after 0.6 s, when the carrier goes. The longer
    // film ends at 0.54 s, so it isn't cut off.
    carrier->runAction(act::sequence({act::together({act::sequence({act::wait(0.45f), act::fadeOut(0.1f)}),
                                                     act::moveBy(0.3f, {0, 51.8f}), act::scaleTo(0.6f, 2)}),
                                      act::removeSelf()}));
    addSplash(addFilm(carrier, "XuLie_066_43", 12, Tones[color], {}, 0.35f), color);
    addFilm(carrier, "XuLie_040_22", 4, Tones[color], {0, 10}, 0.85f);
    addLight(stage, LevelStage::inScene(this, {CellSize / 2, 59.2f}), color);
}

// It grows from the generator's mouth.
void CandyGeneratorItem::playFlight(const ThrowArc &arc) const {
    Node *stage = LevelStage::instance().getNode();
    const Board *board = Board::instance();
    if (!stage || !board) return;
    Node *flying = Node::create();
    Sprite *picture = addPicture(flying, getResouceName(getColor()), {CellSize / 2, CellSize / 2});
    // The node isn't on the stage yet, so a missing picture leaves nothing behind there.
    if (!picture) return;
    fitToCell(picture);
    // The arc is in board coordinates, while the flying node is a child of the stage.
    const auto inScene = [&](BezierPath path) -> BezierPath {
        return {LevelStage::inScene(board, path.end), LevelStage::inScene(board, path.control1),
                LevelStage::inScene(board, path.control2)};
    };
    // Off the board, the picture has to take on the board's scale itself. If the climb lasts 0.8
    // s, quarter is 0.2 s: full height at half width after 0.2 s, full size after 0.4 s, halfway
    // up.
    const float size = board->getScale(), quarter = arc.upSeconds / 4;
    flying->setPosition(LevelStage::inScene(this, {22.2f, 111}));
    flying->setScale(0);
    stage->addChild(flying, FlightZ);
    flying->runAction(
        act::sequence({act::together({
                           act::sequence({act::bezierTo(arc.upSeconds, inScene(arc.up)),
                                          act::bezierTo(arc.downSeconds, inScene(arc.down))}),
                           act::sequence({act::scaleTo(quarter, size / 2, size), act::scaleTo(quarter, size)}),
                       }),
                       act::removeSelf()}));
}
