/*
 * Builds particle effects from property lists and limits how often effects of one name start. Each
 * file's dictionary is kept after its first request, so later effects are built from memory. One
 * red effect is the pattern for all colours, with just its texture exchanged.
 */
#include "Engine/ParticleManager.h"

#include "App/SingletonTemplate.h"
#include "platform/base/Clock.h"
#include "platform/base/Format.h"

ParticleManager *ParticleManager::getInstance() { return SingletonTemplate<ParticleManager>::getInstance(); }

Dictionary *ParticleManager::getParticleData(const std::string &file) {
    auto [entry, isNew] = files_.try_emplace(file);
    // A failed read stays in the map as null, so that file isn't tried again.
    if (isNew) entry->second = readPropertyList(file);
    return entry->second;
}

CustomParticleSystemQuad *ParticleManager::getParticleObject(const std::string &file) {
    // An emitter from nothing would never finish, and so never leave the scene.
    Dictionary *data = getParticleData(file);
    return data ? CustomParticleSystemQuad::create(data, file.substr(0, file.rfind('/') + 1)) : nullptr;
}

CustomParticleSystemQuad *ParticleManager::getNormalItemDisposeParticle(int color) {
    CustomParticleSystemQuad *effect = getParticleObject("Effect/NormalDisposeRed.plist");
    Texture *picture = effect ? TextureCache::load(formatText("Effect/NormalDispose_%d.png", color)) : nullptr;
    if (!picture) return nullptr;
    effect->setTexture(picture);
    return effect;
}

bool ParticleManager::checkReachedMaxLimitNumInDuration(const std::string &name, int max, int windowMs) {
    const std::int64_t now = Clock::monotonicMillis();
    auto &starts = starts_[name];
    while (!starts.empty() && now - starts.front() > windowMs) starts.pop_front();
    // With a max of 2, three starts pass and a fourth within the window is refused; a refused one
    // isn't recorded and so doesn't prolong the wait.
    if (static_cast<int>(starts.size()) > max) return true;
    starts.push_back(now);
    return false;
}
