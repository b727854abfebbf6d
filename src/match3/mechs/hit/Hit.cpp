/*
 * Get takes hits from one shared pool and overwrites all three fields, so nothing of an earlier
 * use remains; Release puts the hit back.
 */
#include "match3/mechs/hit/Hit.h"

#include "match3/core/M3Pool.h"

namespace match3 {

static M3Pool<Hit>& HitPool() {
    static M3Pool<Hit> pool(0);
    return pool;
}

Hit* Hit::Get(Type type, int colorId, bool suppressNewHitEffects) {
    Hit* hit = HitPool().GetItem();
    hit->type = type;
    hit->colorId = colorId;
    hit->suppressNewHitEffects = suppressNewHitEffects;
    return hit;
}

void Hit::Release() { HitPool().ReleaseItem(this); }

}  // namespace match3
