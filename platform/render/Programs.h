#pragma once

#include "platform/render/Renderer.h"

// The renderer's own programs. Those that read pages have a twin for pictures with a texture of their own.
namespace Programs {

enum Attribute { Position, Colour, TexCoord };

// How the shared program mixes: the low bits of a vertex' z; its page comes above them. It blends by
// (ONE, ONE_MINUS_SRC_ALPHA) unless a sprite has an unusual blend.
enum Mix { PlainTexture = 1, PlainColour = 2, NoCover = 4, Grey = 8, MixEnd = 16 };

Program *shared(bool paged);
Program *stencil(bool paged); // leaves out what is more transparent than u_threshold
Program *plain();             // stands in for programs that don't compile

unsigned link(const std::string &vertex, const std::string &fragment); // 0 when it fails, with a word in the log

} // namespace Programs
