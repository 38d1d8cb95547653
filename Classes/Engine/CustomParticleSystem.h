#pragma once

#include "platform/scene/ParticleBatchNode.h"
#include "platform/scene/ParticleSystem.h"

// The game's names for the one particle simulator.
using CustomParticleSystem = ParticleSystem;
using CustomParticleSystemQuad = ParticleSystem;
using CustomParticleBatchNode = ParticleBatchNode;
