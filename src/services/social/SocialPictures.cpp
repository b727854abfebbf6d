/*
 * Fetches faces and turns them into round sprites. Load answers from the kept pictures first, then
 * refuses addresses outside the network's hosts, and otherwise sends a request. Its answer is
 * read, cut round and kept before the caller hears of it.
 */
#include "services/social/SocialPictures.h"

#include <algorithm>
#include <cmath>

#include "base/Log.h"
#include "engine/device/Http.h"
#include "engine/device/Url.h"
#include "engine/draw/ForeignPicture.h"

namespace services {

// A host that the network names, or one below it.
bool SocialPictures::IsOurs(const std::string& address) const {
    const auto host = engine::SecureHostOf(address);
    // The dot matters: with "pics.net" named, "a.pics.net" passes and "mypics.net" doesn't.
    return host &&
           std::ranges::any_of(_hosts, [&](const auto& ours) { return *host == ours || host->ends_with("." + ours); });
}

// Faces are shown round.
static void CutCorners(engine::Image& image) {
    const auto width = static_cast<float>(image.width), height = static_cast<float>(image.height);
    const float radius = std::min(width, height) / 2;
    for (int y = 0; y < image.height; ++y)
        for (int x = 0; x < image.width; ++x) {
            const float away =
                std::hypot(static_cast<float>(x) + 0.5f - width / 2, static_cast<float>(y) + 0.5f - height / 2);
            uint8_t& alpha = image.pixels[(size_t(y) * size_t(image.width) + size_t(x)) * 4 + 3];
            // Alpha fades over the last pixel before the rim, so the edge is smooth. In a 4x4
            // picture the radius is 2: pixel (1, 0) lies 1.58 from the middle and keeps 0.42 of
            // its alpha, the corner lies 2.12 away and keeps none.
            alpha = static_cast<uint8_t>(static_cast<float>(alpha) * std::clamp(radius - away, 0.f, 1.f));
        }
}

static engine::SpritePtr ReadPicture(const engine::HttpAnswer& answer) {
    if (answer.status != 200) return nullptr;
    auto image = engine::ReadForeignPicture(answer.body, SocialPictures::LONGEST_SIDE);
    if (!image) return nullptr;
    CutCorners(*image);
    return engine::MakeSprite(std::make_shared<engine::Texture>(*image));
}

std::shared_ptr<void> SocialPictures::Load(const std::string& address, OnPicture onDone) {
    if (const auto known = std::ranges::find(_kept, address, &Picture::address); known != _kept.end()) {
        // The copy holds the sprite even if the callback loads more and the kept one is dropped
        // meanwhile.
        onDone(engine::SpritePtr(known->sprite));
        return nullptr;
    }
    if (!IsOurs(address)) {
        onDone(nullptr);
        return nullptr;
    }
    return engine::Http::Instance()->Send(
        {.url = address, .timeout = TIMEOUT, .redirects = false, .limit = LARGEST_FILE},
        [this, address, onDone = std::move(onDone)](const engine::HttpAnswer& answer) {
            const engine::SpritePtr picture = ReadPicture(answer);
            if (picture)
                Keep(address, picture);
            else
                logs::Warning("A face from the social network can't be shown: {}",
                              answer.error.empty() ? "it isn't a small picture" : answer.error);
            onDone(picture);
        });
}

void SocialPictures::Keep(const std::string& address, engine::SpritePtr sprite) {
    // Two loads of one address may overlap, so the earlier entry goes first and each address
    // stands here once.
    std::erase_if(_kept, [&](const Picture& known) { return known.address == address; });
    _kept.push_back({address, std::move(sprite)});
    if (_kept.size() > KEPT) _kept.pop_front();
}

}  // namespace services
