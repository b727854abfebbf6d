/*
 * Finds and makes the content of one archive by type and name. The constructor only notes which
 * page has which sprite. Sprites, atlases and textures then go through PageOf and AtlasOf, while
 * all other kinds go through Make and are kept in _made. FindAny turns to elsewhere when FindOwn
 * has nothing. Preload and Prepare spread their work over frames and report through an
 * AsyncOperation, and Check goes through the entries to gather complaints.
 */
#include "engine/content/Bundle.h"

#include <algorithm>

#include "engine/Guard.h"
#include "engine/device/Sound.h"
#include "engine/draw/Font.h"
#include "engine/draw/TextureMemory.h"
#include "engine/motion/Frame.h"
#include "engine/scene/DataAsset.h"
#include "engine/scene/Template.h"

namespace engine {

// A font as the game calls it: which file it is, and who draws what that one lacks.
struct FontAsset {
    std::string file;
    std::vector<std::shared_ptr<Font>> fallbacks;
    RECORD_FIELDS(file, Optional(fallbacks))
};
DATA_ASSET(FontAsset)

std::shared_ptr<Bundle> Bundle::Open(std::string file) { return std::shared_ptr<Bundle>(new Bundle(std::move(file))); }

Bundle::Bundle(std::string file) : _archive(std::move(file)) {
    auto& entries = _archive.Entries();
    for (size_t i = 0; i < entries.size(); ++i) {
        if (entries[i].kind != AssetKind::Atlas) continue;
        // The page takes its picture from the very next entry, so the order of entries in the
        // archive matters.
        if (i + 1 == entries.size() || entries[i + 1].kind != AssetKind::Texture)
            throw ArchiveError(entries[i].name + " has no picture");
        // The sprite "ok" of the atlas "ui" is noted as "ui/ok" and as "ok". A name that is
        // already there stays with its earlier page. _pages.size() is the position that this page
        // gets below.
        for (auto& sprite : Atlas::Names(entries[i].bytes))
            for (auto& name : {entries[i].name + "/" + sprite, sprite})
                if (!_pageOf.contains(name)) _pageOf[name] = _pages.size();
        _pages.push_back({entries[i].name, entries[i].bytes, entries[i + 1].bytes});
    }
}

bool Bundle::Contains(std::string_view name) const {
    auto has = [&](const ArchiveEntry& entry) { return entry.name == name; };
    return _pageOf.contains(name) || std::ranges::any_of(_archive.Entries(), has);
}

std::shared_ptr<void> Bundle::FindAny(const std::type_info& kind, std::string_view name) {
    auto found = FindOwn(kind, name);
    return found || !elsewhere ? found : elsewhere(kind, name);
}

std::shared_ptr<void> Bundle::FindOwn(const std::type_info& kind, std::string_view name) {
    // The const is cast away because a shared_ptr<void> can't carry it; Find<const Sprite> or a
    // SpritePtr puts it back.
    if (kind == typeid(Sprite)) return std::const_pointer_cast<Sprite>(FindSprite(name));
    if (kind == typeid(Atlas)) {
        Page* page = PageOf(kind, name);
        return page ? AtlasOf(*page) : nullptr;
    }
    if (kind == typeid(Texture)) {
        SpritePtr sprite = FindSprite(name);
        // A texture is given out only if the sprite covers all of it: a sprite of 32 by 32 on a
        // page of 256 by 256 gives null.
        const bool whole = sprite && sprite->part.Size() == sprite->texture->Size();
        return whole ? std::const_pointer_cast<Texture>(sprite->texture) : nullptr;
    }
    // Make can come back here for other kinds. The reference survives that, because a std::map
    // doesn't move its elements when it grows.
    auto& made = _made[kind];
    if (!made.contains(name)) {
        if (kind != typeid(Template)) made[name] = nullptr;  // a font that names itself as its fallback finds none
        try {
            auto now = Make(kind, name);
            made[name] = std::move(now);
        } catch (...) {
            // Otherwise the null from above would stay, and the next request would quietly find
            // nothing instead of trying again.
            made.erase(name);
            throw;
        }
    }
    auto found = made.at(name);
    if (kind != typeid(Template) || !found) return found;
    // The result points to the template but owns the bundle, whose _made owns the template. _made
    // keeps the plain pointer, since one that owned the bundle would keep it alive for ever.
    return {shared_from_this(), found.get()};  // a template asks this bundle for pictures whenever it is used
}

std::shared_ptr<void> Bundle::Make(const std::type_info& kind, std::string_view name) {
    auto bytes = [this](AssetKind of, std::string_view called) {
        auto* entry = _archive.Find(of, called);
        return entry ? std::optional(entry->bytes) : std::nullopt;
    };
    const std::string text(name);
    if (kind == typeid(Template)) {
        auto xml = bytes(AssetKind::Template, name);
        return xml ? std::make_shared<Template>(text, *xml, text + ".xml", *this) : nullptr;
    }
    if (kind == typeid(AudioClip)) {
        auto ogg = bytes(AssetKind::Sound, name);
        return ogg ? std::make_shared<AudioClip>(text, std::string(*ogg)) : nullptr;
    }
    if (kind == typeid(Font)) {
        auto asset = Own<FontAsset>(name);
        // If there is a FontAsset of that name, its file says which font entry to read; otherwise
        // the name itself does.
        auto file = bytes(AssetKind::Font, asset ? asset->file : name);
        if (!file) return nullptr;
        auto font = std::make_shared<Font>(std::string(*file));
        if (asset) std::ranges::for_each(asset->fallbacks, [&](auto& fallback) { font->AddFallback(fallback); });
        return font;
    }
    auto xml = bytes(AssetKind::Data, name);
    if (!xml) return nullptr;
    std::vector<std::string> complaints;
    Data data = ReadData(*xml, text + ".xml", *this, complaints);
    for (auto& complaint : complaints) logs::Error("{}", complaint);
    // The type must match exactly. Results are kept by type, so asking for the same entry as
    // another type reads it again and gives null.
    return *data.type == kind ? data.record : nullptr;
}

// ---- Pictures

SpritePtr Bundle::FindSprite(std::string_view name) {
    Page* page = PageOf(typeid(Sprite), name);
    // Without a slash, rfind gives npos, and npos + 1 is 0: "ok" stays whole, and "ui/ok" becomes
    // "ok".
    return page ? AtlasOf(*page)->Find(name.substr(name.rfind('/') + 1)) : nullptr;
}

Bundle::Page* Bundle::PageOf(const std::type_info& kind, std::string_view name) {
    if (kind == typeid(Atlas)) {
        const auto found = std::ranges::find(_pages, name, &Page::name);
        return found == _pages.end() ? nullptr : &*found;
    }
    // Other kinds have no page, so Prepare completes for them without reading a picture.
    const size_t* page = kind == typeid(Sprite) || kind == typeid(Texture) ? _pageOf.Get(name) : nullptr;
    return page ? &_pages[*page] : nullptr;
}

const std::shared_ptr<Atlas>& Bundle::AtlasOf(Page& page) {
    if (!page.atlas) {
        auto atlas = std::make_shared<Atlas>(Image::ReadHead(page.picture), page.list);
        if (atlas->Sprites().empty()) throw std::runtime_error(page.name + " has no sprites");
        page.texture = atlas->Sprites().begin()->second->texture;
        // The file goes along because page.picture only points into it.
        TextureMemory::Instance().ReadWhenSeen(*page.texture, page.picture, _archive.File());
        // Set last, so that a failure above leaves it null and the next request starts afresh.
        page.atlas = std::move(atlas);
    }
    return page.atlas;
}

std::shared_ptr<AsyncOperation> Bundle::Preload() {
    auto operation = std::make_shared<AsyncOperation>();
    Frame::Instance().routines.Start(this, ReadAtlases(operation));
    return operation;
}

Routine Bundle::ReadAtlases(std::shared_ptr<AsyncOperation> operation) {
    constexpr size_t AtOnce = 4;  // each takes the memory of its page
    auto& memory = TextureMemory::Instance();
    std::vector<std::shared_ptr<const Texture>> textures;
    // The order of the tests matters: IsOnePicture needs the atlas that AtlasOf has just made. A
    // page that fails is left out, and the others go on.
    for (Page& page : _pages)  // whoever asks for a damaged one hears of it again
        if (Guarded([&] { AtlasOf(page); }) && !page.IsOnePicture()) textures.push_back(page.texture);
    co_await NextFrame();  // nobody is answered inside the call
    for (size_t i = 0; i < textures.size(); ++i) {
        // Asks for up to four pages ahead but waits for the first alone. With ten textures and i =
        // 2, it asks for 2 to 5, waits for 2, and then reports 0.3.
        for (size_t k = i; k < std::min(i + AtOnce, textures.size()); ++k) memory.Prepare(*textures[k]);
        while (!memory.Prepare(*textures[i])) co_await NextFrame();
        operation->progress = static_cast<float>(i + 1) / static_cast<float>(textures.size());
        co_await NextFrame();
    }
    // Also covers a bundle with no textures to read, where the loop never runs.
    operation->progress = 1;
    operation->completed.Raise();
}

// Call it only after AtlasOf has succeeded for this page, since it uses the atlas and the texture
// without a test.
bool Bundle::Page::IsOnePicture() const { return atlas->Sprites().begin()->second->part.Size() == texture->Size(); }

std::shared_ptr<AsyncOperation> Bundle::Prepare(const std::type_info& kind, std::string_view name) {
    auto operation = std::make_shared<AsyncOperation>();
    // The routine may keep the pointer to the page across frames, because _pages doesn't change
    // after the constructor.
    Frame::Instance().routines.Start(this, ReadOne(PageOf(kind, name), operation));
    return operation;
}

Routine Bundle::ReadOne(Page* page, std::shared_ptr<AsyncOperation> operation) {
    co_await NextFrame();  // nobody is answered inside the call
    if (page && Guarded([&] { AtlasOf(*page); }))
        while (!TextureMemory::Instance().Prepare(*page->texture)) co_await NextFrame();
    // Reached without a page, too, and after a failure, so completion doesn't mean that the thing
    // exists.
    operation->progress = 1;
    operation->completed.Raise();
}

std::vector<std::string> Bundle::Check() {
    std::vector<std::string> complaints;
    // The try is inside the loop, so one damaged entry doesn't hide what is wrong with those after
    // it.
    for (auto& entry : _archive.Entries()) try {
            switch (entry.kind) {
                case AssetKind::Template:
                    for (auto& complaint : Own<Template>(entry.name)->Check()) complaints.push_back(complaint);
                    break;
                case AssetKind::Data:
                    // ReadData adds its own complaints to the list. For a FontAsset, the font is
                    // then made as well, and null means that the file it names isn't in this
                    // bundle.
                    if (*ReadData(entry.bytes, entry.name + ".xml", *this, complaints).type == typeid(FontAsset) &&
                        !Own<Font>(entry.name))
                        complaints.push_back(
                            fmt::format("{}.xml: there is no font {}", entry.name, Own<FontAsset>(entry.name)->file));
                    break;
                case AssetKind::Font: Own<Font>(entry.name); break;
                case AssetKind::Sound: Own<AudioClip>(entry.name); break;
                case AssetKind::Atlas: break;
                case AssetKind::Texture: Image::Read(entry.bytes); break;
            }
        } catch (const TemplateError& error) {
            // This message is taken as it is, while other errors get the name of the entry in
            // front.
            complaints.push_back(error.what());
        } catch (const std::exception& error) {
            complaints.push_back(entry.name + ": " + error.what());
        }
    OrderedSet<std::string> once;  // what is wrong in one template is wrong in all that use it
    for (auto& complaint : complaints) once.insert(complaint);
    return {once.begin(), once.end()};
}

}  // namespace engine
