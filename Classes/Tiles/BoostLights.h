#pragma once

#include "platform/render/Renderer.h"
#include "platform/scene/Sprite.h"

#include <optional>
#include <span>

class DemoBoard;
class ParticleSystemExt;

// What boosts show is made of rows: lights are pictures that swell, fade and go; emitters throw particles.
// Whatever is missing is simply not shown.

// White pictures that most of them use.
inline constexpr char Glow[] = "Item/BoostItem/new_effect/Spot_002.png",
                      Ring[] = "Item/BoostItem/new_effect/Spot_010.png",
                      Flare[] = "Item/BoostItem/new_effect/Spot_009.png",
                      Twinkle[] = "Item/BoostItem/new_effect/Spot_017.png",
                      Dot[] = "Item/BoostItem/new_effect/Spot_012.png"; // orange

struct Stretch {
    float x, y;
    constexpr Stretch(float both = 1) : x(both), y(both) {}
    constexpr Stretch(float across, float up) : x(across), y(up) {}
};

struct Light {
    struct Size {
        float time = 0; // from the one before
        Stretch scale;
    };
    struct Fade {
        float time = 0;
        int opacity = 0;
    };
    struct Film { // the picture's name then holds one %d
        int first = 0, last = 0;
        float frameTime = 0;
        bool endless = false; // as long as the light lasts
    };

    const char *picture = "";
    Color color = {};
    BlendFunc blend = BlendFunc::Additive;
    Vec2 at = {}; // off the effect's place
    Vec2 anchor = {0.5f, 0.5f};
    float delay = 0;    // unseen until then
    Stretch scale = 1;  // at first
    Size sizes[4] = {}; // and later
    int opacity = 255;
    Fade fades[4] = {};
    float turn = 0;       // degrees in its life
    bool anyTurn = false; // begins at a random one
    Vec2 way = {};        // how far it flies in its life
    float slowing = 1;    // of that flight: 1 is even
    Film film = {};

    float life() const; // without the delay
};

struct Emitter {
    const char *file, *texture;
    int columns = 1, rows = 1; // tiles of the texture
    float frameTime = 0;       // a film of all tiles; without it each particle shows one of them
    Vec2 at = {};
    Stretch scale = 1;
    float turn = 0;
    int count = 0; // 0: the file's, and so on
    std::optional<float> rate = {}, duration = {}, life = {}, speed = {}, size = {}, endSize = {}, spread = {};
    bool grouped = false; // particles move along with it
    BlendFunc blend = BlendFunc::Additive;
};

// Where and how a row is played this time.
struct Spot {
    Vec2 at = {};
    int z = 0;
    float size = 1;
    float turn = 0;
    float delay = 0;
    std::optional<Color> color = {};
};

// Lies over the board, or the demonstration board when one is given, with the same cells; but it neither shakes nor
// is cut off. Null without a level scene.
Node *effectLayer(DemoBoard *demo = nullptr);
Vec2 cellOnEffectLayer(Vec2 cell, DemoBoard *demo = nullptr); // its middle

// They remove themselves, unless it is to be repeated.
Sprite *addLight(Node *parent, const Light &light, const Spot &spot, bool again = false);
void addLights(Node *parent, std::span<const Light> lights, const Spot &spot);
ParticleSystemExt *addEmitter(Node *parent, const Emitter &emitter, const Spot &spot);
void addEmitters(Node *parent, std::span<const Emitter> emitters, const Spot &spot);
