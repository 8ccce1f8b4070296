/*
 * Plays the chosen particles when enabled and stops them on request or when disabled; without any
 * it does nothing.
 */
#include "spare/arena/field/EffectItem.h"
#include "engine/animation/ParticleSystem.h"

COMPONENT(EffectTool_Stop)

void EffectTool_Stop::OnEnable() {
    if (particleSystem) ParticleSystem::PlayAll(particleSystem->Node());
}
void EffectTool_Stop::StopParticle() {
    if (particleSystem) ParticleSystem::StopAll(particleSystem->Node());
}
