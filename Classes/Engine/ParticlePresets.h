/*
 * Makes a particle system class for each preset, with the preset as a template argument, so an
 * instance needs no field to know its settings. Initialisation sets up the base class first and
 * then copies the preset's row over it through applyPreset. ParticleIceBase and ParticleIce1 are
 * two names for the same type.
 */
#pragma once

#include "platform/scene/ParticleSystem.h"

// Effects defined in code; nothing in the game plays them yet.
enum class ParticlePreset { Ice1, Ice2, Ice3, Ice4, Ice5, Ice6, NormalDispose, NormalDisposeStar, StormStar };

template <ParticlePreset Which> class PresetParticles : public ParticleSystem {
public:
    static PresetParticles *create() { return createWithTotalParticles(50); }
    static PresetParticles *createWithTotalParticles(int total) { return createRef<PresetParticles>(total); }
    bool initWithTotalParticles(int total) override;
};

using ParticleIceBase = PresetParticles<ParticlePreset::Ice1>;
using ParticleIce1 = ParticleIceBase;
using ParticleIce2 = PresetParticles<ParticlePreset::Ice2>;
using ParticleIce3 = PresetParticles<ParticlePreset::Ice3>;
using ParticleIce4 = PresetParticles<ParticlePreset::Ice4>;
using ParticleIce5 = PresetParticles<ParticlePreset::Ice5>;
using ParticleIce6 = PresetParticles<ParticlePreset::Ice6>;
using ParticleNormalDispose = PresetParticles<ParticlePreset::NormalDispose>;
using ParticleNormalDisposeStar = PresetParticles<ParticlePreset::NormalDisposeStar>;
using ParticleStormStar = PresetParticles<ParticlePreset::StormStar>;

void applyPreset(ParticleSystem &system, ParticlePreset preset);

template <ParticlePreset Which> bool PresetParticles<Which>::initWithTotalParticles(int total) {
    // applyPreset derives the emission rate from the particle total, so the total has to be in
    // place before it.
    if (!ParticleSystem::initWithTotalParticles(total)) return false;
    applyPreset(*this, Which);
    return true;
}
