#pragma once
#include <vector>

#include "engine/draw/Renderer.h"

namespace engine {

// How one kind of particle is born and lives. Pairs are the smallest and the largest of what chance picks; lengths are
// in units of the object that has them, times in seconds, angles in degrees.
struct ParticleSettings {
    SpritePtr sprite;
    bool glow = false;
    int burst = 0;       // how many particles are born at once when a round begins
    float rate = 10;     // how many particles are born in each second
    float duration = 1;  // the length of a round
    bool loop = true;    // whether a new round begins when one has ended
    bool stay = false;   // whether particles stay where they are when their object moves
    int most = 100;      // how many particles there may be at one time
    Vec2 life{1, 1};
    Vec2 speed{1, 1}, direction{0, 360};
    Vec2 size{0.2f, 0.2f};
    Vec2 angle{0, 0}, spin{0, 0};  // a particle's angle at birth, and by how much it turns in a second
    Vec2 area;                     // particles are born within this width and height
    Vec2 pull;                     // changes the particles' speed in each second, as weight and wind do
    // A particle's colours, in equal steps from birth to death.
    std::vector<Color> colors{{1, 1, 1, 1}, {1, 1, 1, 0}};
    std::vector<float> sizes{1, 1};

    void Fields(FieldList& list);
};

// Particles without an object: what the world's and a canvas's have in common.
class Particles {
public:
    void Restart();  // begins anew, without any particles
    // `moved`: how far the object has gone since the last time, in its own coordinates.
    void Run(const ParticleSettings& settings, float seconds, Vec2 moved = {});
    void Draw(const ParticleSettings& settings, Painter& painter, Color color) const;
    size_t Count() const { return _living.size(); }

private:
    struct Particle {
        Vec2 position, speed;
        float age, life, size, angle, spin;
    };
    void Bear(const ParticleSettings& settings, float age);

    std::vector<Particle> _living;
    float _time = 0, _due = 0;  // the seconds of this round that have passed; the part of the next particle that is due
    bool _begun = false;
};

// Starts with its object, from the beginning each time.
class ParticleSystem : public Renderer {
public:
    void Fields(FieldList& list) override;

    ParticleSettings settings;

    size_t Count() const { return _particles.Count(); }
    Rect Bounds() const override {
        return {-settings.area.x / 2, -settings.area.y / 2, settings.area.x, settings.area.y};
    }

private:
    void Enabled() override;
    void LateUpdate() override;
    void Draw(Painter& painter) override { _particles.Draw(settings, painter, _color); }

    Particles _particles;
    Vec2 _lastPlace;
};

}  // namespace engine
