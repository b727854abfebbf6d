#pragma once
#include <map>
#include <typeindex>

#include "engine/content/Archive.h"
#include "engine/content/Assets.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/AsyncOperation.h"
#include "engine/motion/Routine.h"

namespace engine {

// The things that one file of content holds. Each is made when somebody first asks for it, and shared from then on. It
// goes with the bundle, or with the last who still shows it.
//
// Sprites are called "atlas/name", or just "name": the first atlas that has it counts. The atlas itself can be asked
// for, too.
class Bundle final : public Assets, public std::enable_shared_from_this<Bundle> {
public:
    static std::shared_ptr<Bundle> Open(std::string file);  // throws ArchiveError

    // Asked for things that a template names and this bundle lacks.
    std::function<std::shared_ptr<void>(const std::type_info& kind, std::string_view name)> elsewhere;

    bool Contains(std::string_view name) const;  // whether the bundle has something of that name, of any kind
    template <class T>
    std::shared_ptr<T> Own(std::string_view name) {  // a thing of this bundle alone; null if it has none of that name
        return std::static_pointer_cast<T>(FindOwn(typeid(T), name));
    }
    std::shared_ptr<void> FindOwn(const std::type_info& kind, std::string_view name);

    // Reads all atlases beside the next frames. A picture with a texture of its own, such as a background, is read when
    // it is seen.
    std::shared_ptr<AsyncOperation> Preload();
    // Reads beside the next frames what this one thing needs.
    std::shared_ptr<AsyncOperation> Prepare(const std::type_info& kind, std::string_view name);
    // Makes everything in the bundle once, and says what is wrong, with file and line.
    std::vector<std::string> Check();

    Life life;

private:
    struct Page {  // a page is the picture of one atlas
        std::string name;
        std::string_view list, picture;
        std::shared_ptr<const Texture> texture = {};
        std::shared_ptr<Atlas> atlas = {};
        bool IsOnePicture() const;
    };

    explicit Bundle(std::string file);
    std::shared_ptr<void> FindAny(const std::type_info& kind, std::string_view name) override;
    std::shared_ptr<void> Make(const std::type_info& kind, std::string_view name);
    SpritePtr FindSprite(std::string_view name);
    // The page that has this sprite or atlas; null if none has.
    Page* PageOf(const std::type_info& kind, std::string_view name);
    const std::shared_ptr<Atlas>& AtlasOf(Page& page);
    Routine ReadAtlases(std::shared_ptr<AsyncOperation> operation);
    Routine ReadOne(Page* page, std::shared_ptr<AsyncOperation> operation);

    Archive _archive;
    std::vector<Page> _pages;
    OrderedMap<std::string, size_t> _pageOf;  // the position of each sprite's page, under both names of the sprite
    std::map<std::type_index, OrderedMap<std::string, std::shared_ptr<void>>> _made;
};

}  // namespace engine
