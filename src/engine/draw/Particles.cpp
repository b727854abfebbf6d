/*
 * Moves, ages and draws a cloud of particles and bears new ones, in bursts and at a steady rate.
 * In each late update the component hands Run the time and how far its object has gone; Draw later
 * only reads what Run has left. Positions are in the object's own coordinates, so a moving object
 * carries its particles along unless they are set to stay. Enabling starts from nothing, the first
 * burst included.
 */
#include "engine/draw/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Object.h"

namespace engine {

static float Pick(Vec2 range) { return random::Between(range.x, range.y); }

static Affine Turned(Vec2 position, float degrees) {
    float angle = degrees * std::numbers::pi_v<float> / 180, c = std::cos(angle), s = std::sin(angle);
    return {c, s, -s, c, position.x, position.y};
}

// The value at that part of a life, from 0 to 1.
template <class T>
static T AtAge(const std::vector<T>& steps, float part, T none) {
    if (steps.empty()) return none;
    // Three steps make two spans: part 0.75 gives 1.5, halfway from the second step to the third.
    // From part 1 on, the limits below hold both ends at the last step.
    float at = part * static_cast<float>(steps.size() - 1);
    size_t step = std::min(static_cast<size_t>(at), steps.size() - 1);
    return Lerp(steps[step], steps[std::min(step + 1, steps.size() - 1)], at - static_cast<float>(step));
}

void Particles::Restart() {
    _living.clear();
    _time = _due = 0;
    _begun = false;
}

// Bundles come from the network too.
static int Most(const ParticleSettings& settings) { return std::clamp(settings.most, 0, 10'000); }

void Particles::Bear(const ParticleSettings& settings, float age) {
    Vec2 half = settings.area * 0.5f;
    Particle born{{Pick({-half.x, half.x}), Pick({-half.y, half.y})},
                  Turned({}, Pick(settings.direction)) * Vec2{1, 0},
                  age,
                  Pick(settings.life),
                  Pick(settings.size),
                  Pick(settings.angle),
                  Pick(settings.spin)};
    born.speed = born.speed * Pick(settings.speed);
    // A particle that was due earlier in the frame has already flown for `age` seconds, so those
    // of one frame don't start in a clump.
    born.position = born.position + born.speed * age;
    _living.push_back(born);
}

void Particles::Run(const ParticleSettings& settings, float seconds, Vec2 moved) {
    const int most = Most(settings);
    auto room = [&] { return most - static_cast<int>(_living.size()); };
    _living.reserve(static_cast<size_t>(most));
    for (Particle& particle : _living) {
        particle.age += seconds;
        particle.speed = particle.speed + settings.pull * seconds;
        particle.position = particle.position + particle.speed * seconds;
        if (settings.stay) particle.position = particle.position - moved;
        particle.angle += particle.spin * seconds;
    }
    // The dead go before others are born, which frees their room in the same frame.
    std::erase_if(_living, [](const Particle& particle) { return particle.age >= particle.life; });

    if (!settings.loop && _time >= settings.duration) return;
    bool next = settings.duration > 0 && settings.loop && _time >= settings.duration;
    // The overshoot is kept: with rounds of 1 second, 1.25 goes on at 0.25.
    if (next) _time = std::fmod(_time, settings.duration);
    if (next || !std::exchange(_begun, true))
        for (int i = std::min(settings.burst, room()); i > 0; --i) Bear(settings, 0);
    // A single round bears only up to its end: at 0.9 of 1 second, a step of 0.3 counts as 0.1.
    float bearing = settings.loop ? seconds : std::min(seconds, settings.duration - _time);
    _time += seconds;
    // At rate 10, 0.25 seconds make 2.5 due: two are born, aged 0.15 and 0.05, and 0.5 is kept for
    // the next frame.
    for (_due += settings.rate * bearing; _due >= 1 && room() > 0; --_due) Bear(settings, (_due - 1) / settings.rate);
    _due = std::fmod(_due, 1.f);  // those for whom there was no room aren't born later
}

void Particles::Draw(const ParticleSettings& settings, Painter& painter, Color color) const {
    if (!settings.sprite) return;
    const Affine before = painter.Transform();
    // The longer side becomes 1, so 64 by 32 pixels give 1 by 0.5.
    Vec2 shape =
        settings.sprite->part.Size() * (1 / std::max(settings.sprite->part.width, settings.sprite->part.height));
    for (const Particle& particle : _living) {
        float part = particle.age / particle.life;
        Vec2 size = shape * (particle.size * AtAge(settings.sizes, part, 1.f));
        painter.SetTransform(before * Turned(particle.position, particle.angle));
        painter.Picture(*settings.sprite, {-size.x / 2, -size.y / 2, size.x, size.y},
                        color * AtAge(settings.colors, part, Color()), {.glow = settings.glow});
    }
    painter.SetTransform(before);
}

void ParticleSystem::Enabled() {
    Renderer::Enabled();
    _particles.Restart();
    _lastPlace = object.transform.WorldPosition().xy();
}

void ParticleSystem::LateUpdate() {
    // The old place seen from the new one is the movement backwards: after 3 to the right it lies
    // at -3. This needs `_lastPlace` before it is overwritten.
    Vec2 moved = object.transform.WorldToLocal(_lastPlace) * -1;
    _lastPlace = object.transform.WorldPosition().xy();
    _particles.Run(settings, Clock::Instance().Delta(), moved);
}

void ParticleSettings::Fields(FieldList& list) {
    list.All("sprite, glow, burst, rate, duration, loop, stay, most, life, speed, direction, size", Optional(sprite),
             glow, burst, rate, duration, loop, stay, most, life, speed, direction, size);
    list.All("angle, spin, area, pull, colors, sizes", angle, spin, area, pull, colors, sizes);
}

void ParticleSystem::Fields(FieldList& list) {
    Renderer::Fields(list);
    settings.Fields(list);
}
COMPONENT(ParticleSystem)

}  // namespace engine
