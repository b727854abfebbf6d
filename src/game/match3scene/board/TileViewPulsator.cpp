/*
 * Moves a target's position and scale along damped swings, with each axis computed by itself. An
 * impulse begins a parabolic arc that leads back to 0; when it ends, a weaker one starts on the
 * other side, until an arc would be too short to see. PulsatorSettings has to exist before the
 * first impulse, as its values are read during the motion.
 */
#include "game/match3scene/board/TileViewPulsator.h"

#include <cmath>

#include "engine/scene/Fields.h"

namespace game::match3scene {

COMPONENT(PulsatorSettings, Component, engine::Optional(acc), engine::Optional(slowdownCoef), engine::Optional(landVel),
          engine::Optional(swapBackVel))

engine::Ref<PulsatorSettings> PulsatorSettings::_instance;

const PulsatorSettings& PulsatorSettings::Instance() { return *_instance; }

void TileViewPulsator::AxisData::AddImpulse(float impulseVel) {
    if (std::abs(impulseVel) < 0.001f) return;
    _startPos = pos;
    const bool against = impulseVel * _vel < 0;
    // A push in the same direction replaces the arc's starting speed, so pushes don't pile up. An
    // opposite one is added: 1.5 and -2 give -0.5.
    _vel = against ? _vel + impulseVel : impulseVel;
    const float away = _startPos != 0 ? _startPos : _vel;
    // The pull grows with the speed, so an arc from 0 lasts equally long for any push: at 1.5 and
    // acc 7 it is 10.5, and the arc takes 2 * 1.5 / 10.5, about 0.29 seconds.
    _acc = (away > 0 ? -1.f : 1.f) * PulsatorSettings::Instance().acc * std::abs(_vel);
    _time = 0;
    if (_acc == 0) {  // the push has stopped it where it was: what is left swings back from there
        _acc = (away > 0 ? -1.f : 1.f) * PulsatorSettings::Instance().acc * std::abs(impulseVel);
    }
    const float root = std::sqrt(_vel * _vel - 2 * _acc * _startPos);
    // Both roots are times at which the offset is 0. For an arc that begins at 0 the earlier one
    // is its start, so the later one counts.
    _endTime = std::max((-_vel - root) / _acc, (root - _vel) / _acc);
    needUpdates = true;
}

void TileViewPulsator::AxisData::Update(float seconds) {
    _time += seconds;
    if (_time >= _endTime) {
        // Speed on arrival, damped: 1.5 becomes 0.6 at 0.4, and the next arc lasts about 0.11
        // seconds.
        _vel = (_vel + _endTime * _acc) * PulsatorSettings::Instance().slowdownCoef;
        _startPos = 0;
        _time -= _endTime;
        _acc = -_acc;
        _endTime = 2 * std::abs(_vel / _acc);
        if (_endTime < 0.01f || _time >= _endTime) {  // or a frame so long that it is over
            *this = {};
            return;
        }
    }
    pos = _startPos + _vel * _time + _acc * _time * _time / 2;
}

void TileViewPulsator::Reset() { _x = _y = _scaleX = _scaleY = {}; }

void TileViewPulsator::AddImpulse(engine::Vec2 velocity) {
    _x.AddImpulse(velocity.x);
    _y.AddImpulse(velocity.y);
}

void TileViewPulsator::AddScaleImpulse(engine::Vec2 velocity) {
    _scaleX.AddImpulse(velocity.x);
    _scaleY.AddImpulse(velocity.y);
}

void TileViewPulsator::Update(float seconds) {
    auto update = [seconds](AxisData& first, AxisData& second) {
        // Read before the updates, since an axis that comes to rest clears its flag; its final 0
        // must still reach the target.
        const bool any = first.needUpdates || second.needUpdates;
        if (first.needUpdates) first.Update(seconds);
        if (second.needUpdates) second.Update(seconds);
        return any;
    };
    if (update(_x, _y)) _target.transform.SetPosition({_x.pos, _y.pos, 0});
    if (update(_scaleX, _scaleY)) _target.transform.SetScale({1 + _scaleX.pos, 1 + _scaleY.pos, 1});
}

}  // namespace game::match3scene
