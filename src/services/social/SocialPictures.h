#pragma once
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "base/InstanceOf.h"
#include "engine/draw/Sprite.h"

namespace services {

// Faces of people in the social network: small ones, from its own hosts. The last ones are kept as long as the game
// runs as the same player.
class SocialPictures {
public:
    static constexpr float TIMEOUT = 8;  // seconds after which a picture counts as missing
    static constexpr size_t LARGEST_FILE = 256 << 10;
    static constexpr int LONGEST_SIDE = 256;
    static constexpr size_t KEPT = 32;

    using OnPicture = std::function<void(const engine::SpritePtr& picture)>;  // null: the picture can't be had

    static SocialPictures* Instance() { return InstanceOf<SocialPictures>::Current(); }
    explicit SocialPictures(std::vector<std::string> hosts) : _hosts(std::move(hosts)) {}

    // Calls back once, at once if the picture is known. Dropping what this returns gives up.
    [[nodiscard]] std::shared_ptr<void> Load(const std::string& address, OnPicture onDone);

private:
    struct Picture {
        std::string address;
        engine::SpritePtr sprite;
    };
    bool IsOurs(const std::string& address) const;
    void Keep(const std::string& address, engine::SpritePtr sprite);

    InstanceOf<SocialPictures> _instance{this};
    std::vector<std::string> _hosts;
    std::deque<Picture> _kept;  // pictures that are kept, the newest one last
};

}  // namespace services
