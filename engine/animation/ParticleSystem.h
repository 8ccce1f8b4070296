#pragma once
#include "engine/animation/KeyLine.h"
#include "engine/object/Scenode.h"
#include "engine/render/Painter.h"
#include "engine/render/Sprite.h"

/// A value that is drawn by lot; in data, one number or the two ends.
struct Spread {
    float min = 0, max = 0;
    Spread() = default;
    Spread(float value) : min(value), max(value) {}
    Spread(float min, float max) : min(min), max(max) {}
    friend void ReadValue(const Value& from, Spread& to);
};

/// What a particle system emits, and how the particles move. Lengths are those of the object's own space, angles count
/// from the right, and what goes "over life" has keys from 0 to 1.
struct ParticleSettings {
    std::shared_ptr<Sprite> sprite;
    Blend blend = Blend::Normal;

    float duration = 5; // of one round of emitting
    bool loop = true;
    bool prewarm = false;    // starts as if it had always been there
    float rate = 10;         // a second
    KeyLine<float> bursts;   // when in the round, and how many at once
    Vec2 area;               // where they begin: anywhere in a rectangle …
    float radius = 0;        // … or in a circle
    bool stayBehind = false; // particles don't follow when the object moves

    Spread life = 1, speed = 1, heading{0, 360};
    Vec2 gravity;
    float sway = 0, swayTime = 2; // sideways by so much, there and back in so many seconds
    Spread size = 1;              // the picture's height
    KeyLine<float> sizes;         // factors over life
    Spread turn, spin;            // degrees at first, and a second
    float tumble = 0;             // turns about their upright axis a second
    Color color;
    KeyLine<Color> colors; // over life

    bool autoplay = true; // plays whenever the object becomes active
    float playbackSpeed = 1;
    int seed = 0; // the same one gives the same picture; 0 gives each system its own
};
DESCRIBE(ParticleSettings, sprite, blend, duration, loop, prewarm, rate, bursts, area, radius, stayBehind, life, speed,
         heading, gravity, sway, swayTime, size, sizes, turn, spin, tumble, color, colors, autoplay, playbackSpeed,
         seed)

/// Many small pictures that come, fly and go: petals, sparks, smoke. Settings may change at any time.
class ParticleSystem : public Component, public ParticleSettings {
public:
    // For every system from an object down.
    static void PlayAll(Scenode& node);
    static void PauseAll(Scenode& node);
    /// Emits nothing more. Particles in flight live to their end, unless `clear` removes them at once.
    static void StopAll(Scenode& node, bool clear = false);

    void Play();
    /// Everything stands still until the next `Play`.
    void Pause() { m_paused = true; }
    void Stop(bool clear = false);
    /// Whether particles are in flight or still to come.
    bool IsAlive() const { return m_emits || !m_particles.empty(); }
    int Count() const { return static_cast<int>(m_particles.size()); }

    Box Bounds() const override;
    void Paint(Painter& painter) override;

private:
    struct Particle {
        Vec2 at, velocity;
        float age, life, size, turn, spin, phase;
    };

    void OnEnable() override;
    void OnDisable() override { Stop(true); }
    void OnFrame() override;
    void Advance(float seconds);
    void Emit(float from, float to);
    void Add(float age);
    void StayBehind();
    Vec2 Swayed(const Particle& particle) const;
    float Roll(Spread spread);

    std::vector<Particle> m_particles;
    bool m_emits = false, m_paused = false;
    float m_time = 0, m_due = 0; // since the round began; parts of a particle that are due
    uint64_t m_random = 0;
    Affine m_place; // where the object stood when the particles were placed
};
