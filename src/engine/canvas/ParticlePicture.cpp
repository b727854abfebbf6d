/*
 * Runs particles as a graphic, telling them each frame how far the object has moved.
 */
#include "engine/canvas/ParticlePicture.h"

#include "engine/Clock.h"
#include "engine/scene/Fields.h"

namespace engine {

void ParticlePicture::Enabled() {
    _particles.Restart();
    // Otherwise a move made while disabled would count as one of the first frame.
    _lastPlace = object.transform.WorldPosition().xy();
}

void ParticlePicture::LateUpdate() {
    // After a move of 5 to the right, the last place lies at -5 in local coordinates; negated,
    // that is the way moved.
    const Vec2 moved = object.transform.WorldToLocal(_lastPlace) * -1;
    _lastPlace = object.transform.WorldPosition().xy();
    _particles.Run(settings, Clock::Instance().Delta(), moved);
}

void ParticlePicture::Draw(Painter& painter, const Rect&) { _particles.Draw(settings, painter, ShownColor()); }

void ParticlePicture::Fields(FieldList& list) {
    Graphic::Fields(list);
    settings.Fields(list);
}
COMPONENT(ParticlePicture)

}  // namespace engine
