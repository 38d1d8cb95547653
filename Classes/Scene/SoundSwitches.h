#pragma once

#include <array>

class Node;
class SwitchButton;

// Music, sounds and vibration side by side in a window. One without its picture is null.
std::array<SwitchButton *, 3> addSoundSwitches(Node *centre, float y);
