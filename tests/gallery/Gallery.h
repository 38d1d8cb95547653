#pragma once

#include <string>
#include <vector>

class Scene;

// Widgets and effects at work, for the driver's `gallery` command and for the eye. A page is one of these names, or
// a skeleton's .json file.
Scene *makeGallery(const std::string &page); // null for an unknown page
std::vector<std::string> galleryPages();
