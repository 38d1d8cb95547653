#pragma once

class Scene;

// The next scene comes to light from the shade that the last one's window has cast.
void changeScene(Scene *scene);
