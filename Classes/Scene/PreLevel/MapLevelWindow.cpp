#include "Scene/PreLevel/MapLevelWindow.h"

#include "App/UserModel.h"
#include "Engine/Show.h"

MapLevelWindow *MapLevelWindow::create(int) { return nullptr; }

void MapLevelWindow::openCurrent() { showOnScene(create(UserModel::instance()->getCurrentLevel())); }
