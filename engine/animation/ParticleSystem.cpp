#include "engine/animation/ParticleSystem.h"
#include "engine/object/Clock.h"
#include "engine/object/Service.h"
#include "engine/object/Value.h"
#include "engine/render/SpriteQuad.h"

COMPONENT(ParticleSystem)

namespace {
constexpr size_t Most = 2000; // particles of one system; it emits no more than these

struct Played {
    uint64_t systems = 0;
};

/// The visible width of a flat picture that is turned away by an angle. It is never thinner than a line, because less
/// would show as scattered dots.
float Turned(float angle) {
    constexpr float Thickness = 0.15f;
    const float width = std::cos(angle);
    return std::copysign(std::max(std::abs(width), Thickness), width);
}

template<class Call> void EachSystem(Scenode& node, Call&& call) {
    for (const Ref<ParticleSystem>& system : node.GetInChildren<ParticleSystem>(true)) call(*system);
}
}

void ReadValue(const Value& from, Spread& to) {
    if (!from.IsList()) {
        Read(from, to.min);
        to.max = to.min;
        return;
    }
    const auto [least, most] = ReadAs<std::array<float, 2>>(from);
    to = {least, most};
}

void ParticleSystem::PlayAll(Scenode& node) {
    EachSystem(node, [](ParticleSystem& system) { system.Play(); });
}
void ParticleSystem::PauseAll(Scenode& node) {
    EachSystem(node, [](ParticleSystem& system) { system.Pause(); });
}
void ParticleSystem::StopAll(Scenode& node, bool clear) {
    EachSystem(node, [clear](ParticleSystem& system) { system.Stop(clear); });
}

void ParticleSystem::Play() {
    m_paused = false;
    if (std::exchange(m_emits, true)) return;
    if (sprite && sprite->texture) sprite->texture->SetShrinks();
    m_random = seed ? seed : ++Service<Played>().systems;
    m_time = m_due = 0;
    m_place = Node().ToWorld();
    if (!prewarm || !loop) return;
    constexpr float Step = 0.1f, Longest = 60;
    for (float passed = 0; passed < std::min(life.max, Longest); passed += Step) Advance(Step);
}

void ParticleSystem::Stop(bool clear) {
    m_emits = false;
    if (!clear) return;
    m_particles.clear();
    Touch();
}

void ParticleSystem::OnEnable() {
    if (autoplay) Play();
}

void ParticleSystem::OnFrame() {
    if (m_paused || !IsAlive()) return;
    if (stayBehind) StayBehind();
    Advance(Clock::Delta() * std::max(playbackSpeed, 0.f));
    const Scenery air(loop);
    Touch();
}

void ParticleSystem::Advance(float seconds) {
    for (Particle& particle : m_particles) {
        particle.age += seconds;
        particle.velocity += gravity * seconds;
        particle.at += particle.velocity * seconds;
        particle.turn += particle.spin * seconds;
    }
    std::erase_if(m_particles, [](const Particle& particle) { return particle.age >= particle.life; });
    while (m_emits && seconds > 0) {
        const float step = std::min(seconds, std::max(duration - m_time, 0.001f));
        Emit(m_time, m_time + step);
        m_time += step;
        seconds -= step;
        if (m_time < duration) continue;
        m_time = 0;
        m_emits = loop;
    }
}

/// Emits the particles that are due in this part of the round.
void ParticleSystem::Emit(float from, float to) {
    for (const Key<float>& burst : bursts)
        if (burst.time >= from && burst.time < to)
            for (size_t i = 0; i < Most && i < burst.value; ++i) Add(to - burst.time);
    const float interval = 1 / std::max(rate, 0.0001f);
    for (m_due += (to - from) * rate; m_due >= 1 && m_particles.size() < Most; --m_due) Add((m_due - 1) * interval);
    m_due = std::min(m_due, 1.f);
}

/// Adds a particle that is already so many seconds old.
void ParticleSystem::Add(float age) {
    if (m_particles.size() >= Most) return;
    Particle particle;
    const float direction = Radians(Roll(heading)), speed = Roll(this->speed);
    particle.velocity = Vec2{std::cos(direction), std::sin(direction)} * speed;
    particle.at = {area.x * Roll({-0.5f, 0.5f}), area.y * Roll({-0.5f, 0.5f})};
    if (radius > 0) {
        const float around = Roll({0, 2 * Pi}), out = radius * std::sqrt(Roll({0, 1}));
        particle.at += {std::cos(around) * out, std::sin(around) * out};
    }
    particle.at += particle.velocity * age;
    particle.age = age;
    particle.life = std::max(Roll(life), 0.001f);
    particle.size = Roll(size);
    particle.turn = Roll(turn);
    particle.spin = Roll(spin);
    particle.phase = Roll({0, 2 * Pi});
    m_particles.push_back(particle);
}

/// The same numbers on every machine.
float ParticleSystem::Roll(Spread spread) {
    uint64_t mixed = m_random += 0x9E3779B97F4A7C15;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
    const float part = static_cast<float>(mixed >> 40) / (1 << 24);
    return spread.min + (spread.max - spread.min) * part;
}

/// Keeps everything where it is in the world after the object has moved.
void ParticleSystem::StayBehind() {
    const Affine place = Node().ToWorld();
    if (place.origin == m_place.origin && place.x == m_place.x && place.y == m_place.y) return;
    for (Particle& particle : m_particles) {
        const Vec2 at = Node().ToLocal(m_place * particle.at).XY();
        particle.velocity = Node().ToLocal(m_place * (particle.at + particle.velocity)).XY() - at;
        particle.at = at;
    }
    m_place = place;
}

Vec2 ParticleSystem::Swayed(const Particle& particle) const {
    if (sway == 0) return particle.at;
    return particle.at + Vec2{sway * std::sin(particle.phase + 2 * Pi * particle.age / swayTime), 0};
}

Box ParticleSystem::Bounds() const {
    Box box;
    float largest = 0;
    for (const Particle& particle : m_particles) {
        box.Add({Swayed(particle), Swayed(particle)});
        largest = std::max(largest, particle.size);
    }
    if (box.IsEmpty() || !sprite) return {};
    float growth = 1;
    for (const Key<float>& key : sizes) growth = std::max(growth, key.value);
    const float margin = largest * growth * std::max(sprite->size.x / sprite->size.y, 1.f);
    return {box.min - Vec3(margin, margin), box.max + Vec3(margin, margin)};
}

void ParticleSystem::Paint(Painter& painter) {
    if (!sprite || m_particles.empty()) return;
    static std::vector<Painter::Corner> corners;
    corners.clear();
    const SpriteQuad quad(*sprite);
    const float shape = sprite->size.x / sprite->size.y;
    for (const Particle& particle : m_particles) {
        const float part = particle.age / particle.life;
        const float height = particle.size * (sizes.empty() ? 1 : ValueAt(sizes, part));
        const float width =
            height * shape * (tumble == 0 ? 1 : Turned(particle.phase + 2 * Pi * tumble * particle.age));
        const Color tint = colors.empty() ? color : color * ValueAt(colors, part);
        const float sine = std::sin(Radians(particle.turn)), cosine = std::cos(Radians(particle.turn));
        const Vec2 at = Swayed(particle);
        for (size_t i = 0; i < 4; ++i) {
            const Vec2 corner = (quad.at[i] - Vec2{0.5f, 0.5f}) * Vec2{width, height};
            corners.push_back({at + Vec2{corner.x * cosine - corner.y * sine, corner.x * sine + corner.y * cosine},
                               quad.uv[i], tint});
        }
    }
    painter.Quads({sprite->texture.get(), blend}, corners);
}
