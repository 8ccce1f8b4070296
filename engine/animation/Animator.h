#pragma once
#include "engine/object/Scenode.h"

/// Leads the skeleton of its object through named states, beginning with the first. Each plays a clip; triggers, or the
/// clip's end, lead to the next:
///
///     Animator:
///       states:
///         stand: { clip: idle, loop: true, on: { startShake: shake } }
///         shake: { next: stand, resets: [startShake] }
///         gone: {}
///       on: { leave: gone } # from every state
class Animator : public Component {
public:
    using Triggers = std::vector<std::pair<std::string, std::string>>; // a trigger, and the state that it leads to
    struct State {
        std::string clip; // has the state's name unless it is given
        bool loop = false;
        std::string next; // comes by itself after the clip
        Triggers on;
        std::vector<std::string> resets; // triggers that are taken back when the state is left
    };

    /// A trigger stays set until a state follows it.
    void SetTrigger(const std::string& trigger);
    void ResetTrigger(std::string_view trigger) { std::erase(m_set, trigger); }
    /// Enters a state, at once or gliding for a while. Throws for an unknown one.
    void Play(std::string_view state) { CrossFade(state, 0); }
    void CrossFade(std::string_view state, float seconds);

    /// The present state; while it glides into another one, still the old one.
    const std::string& Current() const { return m_now.name; }
    /// What it glides into, or nothing.
    const std::string& Next() const { return m_next.name; }
    /// How often the present state has played its clip: 1.5 is the middle of the second round.
    float Progress() const { return m_now.length > 0 ? m_now.time / m_now.length : 1; }

private:
    SETTINGS(Animator, m_states, m_on, m_fade)
    struct Run {
        std::string name;
        float time = 0, length = 0;
    };

    void OnEnable() override;
    void OnFrame() override;
    const State& Find(std::string_view name) const;
    /// The state that was entered last.
    const Run& Leading() const { return m_gliding > 0 ? m_next : m_now; }
    /// The state that is to come now, or null.
    const std::string* Choose();

    std::vector<std::pair<std::string, State>> m_states;
    Triggers m_on;
    float m_fade = 0.1f; // seconds from one state into the next

    std::vector<std::string> m_set;
    Run m_now, m_next;
    float m_gliding = 0; // seconds left
};
DESCRIBE(Animator::State, clip, loop, next, on, resets)
