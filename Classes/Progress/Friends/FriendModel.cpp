/*
 * Keeps friend records in a map by id and fills in the player's own from UserModel. The map
 * package reaches it through two hooks: a loading step that creates that record, and a test
 * whether an id is known.
 */
#include "Progress/Friends/FriendModel.h"

#include "App/SingletonTemplate.h"
#include "App/UserModel.h"
#include "Progress/Enrol.h"
#include "WorldMap/MapEnrolment.h"
#include "platform/app/Director.h"

void enrolFriends() {
    mapEnrolment().loadingStep(LoadingStep::Friends) = [] { FriendModel::instance()->init(); };
    mapEnrolment().hasFriend = [](const std::string &id) {
        return FriendModel::instance()->getLevelFriendData(id) != nullptr;
    };
}

FriendData FriendData::createFriendDataFromMyData() {
    const UserModel *user = UserModel::instance();
    FriendData me;
    me.name_ = user->getName();
    me.icon_ = user->getIcon();
    me.blockerId_ = user->getCurrentBlocker();
    return me;
}

FriendModel *FriendModel::instance() { return SingletonTemplate<FriendModel>::getInstance(); }

// A record holds nothing of single levels yet.
void FriendModel::updateMyDataInFriendLevels(int level) {
    // A level other than -1 leaves an existing record alone, so a changed name or icon arrives
    // only with -1. The event goes out in both cases.
    if (level == -1 || !friends_.contains(MyId))
        friends_.insert_or_assign(MyId, FriendData::createFriendDataFromMyData());
    Director::instance().events().post("EventUpdateLevelRankContent");
}

// The pointer leads into the map itself, so a later update of the same id shows through it.
const FriendData *FriendModel::getLevelFriendData(const std::string &id) const {
    const auto found = friends_.find(id);
    return found == friends_.end() ? nullptr : &found->second;
}
