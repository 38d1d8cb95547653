#pragma once

#include "Engine/CustomParticleSystem.h"
#include "platform/base/Containers.h"

#include <cstdint>
#include <deque>
#include <map>
#include <string>

// Particle effects from files that are read once.
class ParticleManager : public Ref {
public:
    static ParticleManager *getInstance();

    CustomParticleSystemQuad *getParticleObject(const std::string &file); // null when the file can't be read
    Dictionary *getParticleData(const std::string &file);                 // likewise
    ParticleSystem *getSystemParticle(const std::string &file) { return getParticleObject(file); }
    CustomParticleSystemQuad *getNormalItemDisposeParticle(int color); // null also without that colour's picture
    // True when more than `max` effects of that name have started within the window; else this one counts.
    bool checkReachedMaxLimitNumInDuration(const std::string &name, int max, int windowMs);

private:
    std::map<std::string, RefPtr<Dictionary>> files_;
    std::map<std::string, std::deque<std::int64_t>> starts_; // monotonic milliseconds, oldest first
};
