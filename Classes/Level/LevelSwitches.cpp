/*
 * Both getInstance calls return whatever instance SingletonTemplate holds for their class.
 */
#include "Level/LevelSwitches.h"

#include "App/SingletonTemplate.h"

DropControlModel *DropControlModel::getInstance() { return SingletonTemplate<DropControlModel>::getInstance(); }
ChampionModel *ChampionModel::getInstance() { return SingletonTemplate<ChampionModel>::getInstance(); }
