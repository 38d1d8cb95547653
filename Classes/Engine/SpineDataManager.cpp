/*
 * Makes a new skeleton node for each request from data that is kept and shared.
 */
#include "Engine/SpineDataManager.h"

#include "App/SingletonTemplate.h"

SpineDataManager *SpineDataManager::getInstance() { return SingletonTemplate<SpineDataManager>::getInstance(); }

Skeleton *SpineDataManager::getSkeletonAnimationObject(const std::string &skeleton, const std::string &atlas,
                                                       float scale) {
    // A reference into the map, so that loading below fills the entry itself.
    RefPtr<SkeletonData> &data = data_[atlas];
    if (!data) data = SkeletonData::load(skeleton, atlas, scale); // unread, it is tried again next time
    return data ? Skeleton::createWithData(data) : nullptr;
}
