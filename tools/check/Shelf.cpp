/*
 * Opens every bundle of the plan and joins them, so that what a bundle asks for elsewhere is
 * sought in the bundles it needs, directly or through others. That search reads _books, which is
 * full only when the constructor is done.
 */
#include "check/Shelf.h"

#include <fmt/core.h>

#include "base/File.h"
#include "engine/scene/Fields.h"
#include "game/assets/BundlesCacheInfo.h"

namespace fs = std::filesystem;
using engine::Bundle;

Shelf::Shelf(const fs::path& content, const fs::path& shipped) : _plan(ReadPlan(content)) {
    for (auto& [title, plan] : _plan) {
        Book book{
            Bundle::Open(ReadFile(shipped / game::assets::GetLocalBundleName(title))), FilesOf(plan, content), {}};
        // The callback keeps a copy of the title but only a pointer to the shelf, which therefore
        // has to stay where it was built.
        book.bundle->elsewhere = [this, title = title](const std::type_info& kind, std::string_view name) {
            return FindFor(title, kind, name);
        };
        AddNeeds(book, title);
        _books[title] = std::move(book);
    }
}

void Shelf::AddNeeds(Book& book, const std::string& title) {
    // Only a newly inserted need is followed, so rings end: if a needs b and b needs a, the set of
    // a becomes b, a.
    for (auto& need : _plan.at(title).needs)
        if (book.needs.insert(need)) AddNeeds(book, need);
}

std::shared_ptr<void> Shelf::FindFor(const std::string& title, const std::type_info& kind, std::string_view name) {
    for (auto& need : _books.at(title).needs)
        if (auto found = _books.at(need).bundle->FindOwn(kind, name)) return found;
    // Throwing tells a forgotten need from a thing that no bundle has, which gives null.
    for (auto& [other, book] : _books)
        if (book.bundle->FindOwn(kind, name))
            throw engine::FieldError(fmt::format("'{}' is in {}, which {} doesn't need", name, other, title));
    return nullptr;
}

std::vector<std::string> Shelf::Check() {
    OrderedSet<std::string> complaints;
    for (auto& [title, book] : _books)
        for (auto& complaint : book.bundle->Check()) complaints.insert(WithPath(complaint, book));
    return {complaints.begin(), complaints.end()};
}

// Bundles know files only by their names, and sounds without their ending.
std::string Shelf::WithPath(const std::string& complaint, const Book& book) const {
    // For step.wav in content, "step: bad" becomes "content/step.wav: bad", seen from the current
    // folder.
    auto path = [&](const Book& in) {
        for (auto& file : in.files)
            for (const std::string name : {file.path.filename(), file.path.stem()})
                if (complaint.starts_with(name + ":"))
                    return fs::proximate(file.path).string() + complaint.substr(name.size());
        return std::string();
    };
    std::string placed = path(book);
    for (auto& need : book.needs)
        if (placed.empty()) placed = path(_books.at(need));
    return placed.empty() ? complaint : placed;
}
