#pragma once
#include <filesystem>

#include "engine/content/Bundle.h"
#include "pack/Plan.h"

// All packed bundles, and what they were made of. Each sees only the bundles that it needs, as it may in the game.
class Shelf {
public:
    Shelf(const std::filesystem::path& content, const std::filesystem::path& shipped);

    std::vector<std::string> Check();  // gives what is wrong, with file and line
    // Where several bundles have one of that name, "map/2/location" tells which is meant.
    template <class T>
    std::shared_ptr<T> Find(std::string_view name) const {
        for (auto& [title, book] : _books) {
            const bool isNamed = name.starts_with(title + "/");
            if (auto found = book.bundle->template Own<T>(isNamed ? name.substr(title.size() + 1) : name)) return found;
        }
        return nullptr;
    }

private:
    struct Book {
        std::shared_ptr<engine::Bundle> bundle;
        std::vector<ContentFile> files;
        OrderedSet<std::string> needs;  // the bundles that it needs, with those that these need
    };
    void AddNeeds(Book& book, const std::string& title);
    std::shared_ptr<void> FindFor(const std::string& title, const std::type_info& kind, std::string_view name);
    std::string WithPath(const std::string& complaint, const Book& book) const;

    Plan _plan;
    OrderedMap<std::string, Book> _books;  // the bundles by their titles
};
