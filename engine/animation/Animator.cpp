#include "engine/animation/Animator.h"
#include "engine/animation/SkeletonPlayer.h"
#include "engine/object/Clock.h"

COMPONENT(Animator)

void Animator::SetTrigger(const std::string& trigger) {
    if (std::ranges::find(m_set, trigger) == m_set.end()) m_set.push_back(trigger);
}

const Animator::State& Animator::Find(std::string_view name) const {
    for (const auto& [known, state] : m_states)
        if (known == name) return state;
    throw std::runtime_error(Str(Node().Name(), " has no state \"", name, "\""));
}

void Animator::CrossFade(std::string_view name, float seconds) {
    const State& state = Find(name);
    SkeletonPlayer* player = SkeletonPlayer::Of(Node());
    if (!player) throw std::runtime_error(Node().Name() + " has no skeleton to animate");
    if (!Leading().name.empty())
        for (const std::string& trigger : Find(Leading().name).resets) ResetTrigger(trigger);

    player->SetMixTime(seconds);
    player->Play(state.clip.empty() ? name : state.clip, state.loop);
    if (m_gliding > 0) m_now = m_next;
    m_next = {std::string(name), 0, player->EndTime()};
    m_gliding = seconds;
    if (seconds <= 0) m_now = std::exchange(m_next, {});
}

void Animator::OnEnable() {
    m_set.clear();
    m_now = m_next = {};
    m_gliding = 0;
    if (!m_states.empty()) Play(m_states.front().first);
}

const std::string* Animator::Choose() {
    const Run& run = Leading();
    if (run.name.empty()) return nullptr;
    const State& state = Find(run.name);
    for (const Triggers* triggers : {&state.on, &std::as_const(m_on)})
        for (const auto& [trigger, next] : *triggers)
            if (std::erase(m_set, trigger) > 0) return &next;
    return !state.next.empty() && run.time >= run.length ? &state.next : nullptr;
}

void Animator::OnFrame() {
    const SkeletonPlayer* player = SkeletonPlayer::Of(Node());
    const float seconds = player ? Clock::Delta() * player->Speed() : 0;
    m_now.time += seconds;
    m_next.time += seconds;
    if (m_gliding > 0 && (m_gliding -= seconds) <= 0) m_now = std::exchange(m_next, {});
    if (const std::string* next = Choose()) CrossFade(*next, m_fade);
}
