// Opens windows by themselves, upright and lying, in each language.
#include <algorithm>

#include "Shots.h"
#include "ui/framework/WindowManager.h"
#include "windows/Sample.h"

namespace {

// A name may be just the beginning of a window's name. One that begins none can't be equal to any
// either, so CheckNames is sure to throw and lists the known ones.
void CheckBeginnings(const shots::Group::Arguments& names) {
    std::vector<std::string> known;
    for (const windows::Sample* window : windows::All()) known.push_back(window->name);
    for (const std::string& name : names)
        if (std::ranges::none_of(known, [&](auto& window) { return window.starts_with(name); }))
            shots::CheckNames({name}, known);
}

void ShootWindows(const std::filesystem::path& folder, const shots::Group::Arguments& names) {
    CheckBeginnings(names);
    // Both albums last over the two languages, so each sheet shows English and Russian together.
    shots::Album upright(folder, "upright"), lying(folder, "lying");
    for (const char* language : {"en", "ru"}) {
        windows::Ground ground(folder / shots::User / language, language);
        for (const windows::Sample* window : windows::All()) {
            if (!names.empty() &&
                std::ranges::none_of(names, [&](auto& name) { return window->name.starts_with(name); }))
                continue;
            window->open();
            ground.hand.Wait(1.5f);  // stars land after each other
            // The window is opened once and turned while it is open, so both pictures show the
            // same one.
            ground.Hold(true);
            upright.Shoot(ground.stage, window->name + "-" + language);
            ground.Hold(false);
            lying.Shoot(ground.stage, window->name + "-" + language);
            ui::WindowManager::Instance()->CloseAllWindows(true);
            // The next window is opened upright again, whatever came before it.
            ground.Hold(true);
        }
    }
}

const shots::Group pictures{"windows", "[NAME...]", ShootWindows};

}  // namespace
