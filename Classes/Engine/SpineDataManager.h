#pragma once

#include "platform/skeleton/Skeleton.h"

#include <map>
#include <string>

// Skeleton nodes from data that is read once for each atlas: the first skeleton and scale asked for with an
// atlas serve all later requests.
class SpineDataManager : public Ref {
public:
    static SpineDataManager *getInstance();
    Skeleton *getSkeletonAnimationObject(const std::string &skeleton, const std::string &atlas, float scale = 1);

private:
    std::map<std::string, RefPtr<SkeletonData>> data_;
};
