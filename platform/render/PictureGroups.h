#pragma once

#include <string>
#include <string_view>
#include <vector>

class Renderer;
class Scene;
class Texture;
struct PictureGroup;
struct PictureReading;

// Reads pictures before they are shown, and lets go of them with their scene. Who makes pictures needs to know one
// thing: what is seen together lies in one folder. A group is all below a folder of the second level ("Item/Ice/"),
// or what lies directly in one of the first ("Effect/"); whoever asks for one picture uses its whole group. The first
// frame of a scene waits until all its groups are read, on all cores; so does a later frame for a new group.
class PictureGroups {
public:
    // Before the nodes of a new scene are made. Groups that it doesn't use are let go when it is shown.
    static void beginScene();
    // Will be needed, though no picture of it is asked for yet.
    static void use(std::string_view folder);
    // May be needed: read on other threads while the scene runs, without holding up a frame.
    static void readAhead(std::string_view folder);
    // Pictures that nobody had asked for before a frame needed them, first frames apart, since the last call.
    static std::vector<std::string> takeLate();

    // For the engine.
    static void use(Texture &texture);
    static void beforeDrawing(Renderer &renderer, const Scene *scene);
    static void onReadLate(Texture &texture);
    static void clear();

private:
    static void ask(PictureGroup &group, bool awaited);
    static bool isHeld(const Texture &texture, unsigned context);
    static void letGoOfOthers(Renderer &renderer);
    static void takeUpAwaited(Renderer &renderer);
    static void takeUpSome(Renderer &renderer);
    static void takeUp(Renderer &renderer, PictureReading &reading);
};
