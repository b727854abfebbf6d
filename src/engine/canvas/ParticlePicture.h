#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/draw/Particles.h"

namespace engine {

// Particles in the order of a canvas. They start with their object, from the beginning each time.
class ParticlePicture : public Graphic {
public:
    ParticlePicture() { _touchable = false; }

    void Fields(FieldList& list) override;

    ParticleSettings settings;  // how the particles are born and live, with lengths in units of the canvas

private:
    void Enabled() override;
    void LateUpdate() override;
    void Draw(Painter& painter, const Rect& area) override;
    Vec2 Wanted(float) override { return {}; }

    Particles _particles;
    Vec2 _lastPlace;
};

}  // namespace engine
