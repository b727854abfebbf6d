#include "gallery/Gallery.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "base/Log.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"

namespace gallery {

static std::vector<Scene>& Scenes() {
    static std::vector<Scene> scenes;
    return scenes;
}

AddScene::AddScene(const char* name, void (*draw)(engine::Painter&)) { Scenes().push_back({name, draw}); }

static std::string ReadFile(const std::string& path) {
    std::ostringstream bytes;
    bytes << std::ifstream(path, std::ios::binary).rdbuf();
    return bytes.str();
}

std::shared_ptr<engine::Font> Font() {
    static auto font = [] {
        auto main = std::make_shared<engine::Font>(ReadFile(SOURCE_DIR "/content/fonts/Nunito-ExtraBold.ttf"));
        main->AddFallback(std::make_shared<engine::Font>(ReadFile(SOURCE_DIR "/content/fonts/OpenSans-Bold.ttf")));
        return main;
    }();
    return font;
}

void Label(engine::Painter& painter, const char* text, engine::Rect box, float size) {
    engine::TextFormat format{.font = Font(), .size = size, .align = engine::Align::Left, .rich = false};
    engine::Text label;
    label.Set(text, format, box.Size());
    label.Draw(painter, box.Min(), {0.2f, 0.25f, 0.35f, 1}, {});
}

static void Shoot(engine::Window& window, const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    for (auto& scene : Scenes()) {
        window.Paint(scene.draw);
        std::ofstream(folder / (std::string(scene.name) + ".png"), std::ios::binary) << window.Screenshot().Png();
    }
}

static void Show(engine::Window& window) {
    engine::Input input;
    for (size_t page = 0;;) {
        window.Poll(input);
        input.Sample();
        for (auto& event : input.Events())
            if (event.kind == engine::InputEvent::Kind::Quit) return;
        if (input.WentDown(engine::Key::Escape)) return;
        if (input.WentDown(engine::Key::Right)) ++page;
        if (input.WentDown(engine::Key::Left)) page += Scenes().size() - 1;
        window.Paint(Scenes()[page % Scenes().size()].draw);
        window.Show();
    }
}

}  // namespace gallery

int main(int count, char** arguments) {
    auto log = logs::ToConsole();
    std::vector<std::string> words(arguments + 1, arguments + count);
    bool shots = words.size() == 2 && words[0] == "--shots";
    if (!words.empty() && !shots) return std::cerr << "gallery [--shots DIR]\n", 2;
    std::sort(gallery::Scenes().begin(), gallery::Scenes().end(),
              [](auto& a, auto& b) { return std::string_view(a.name) < b.name; });
    engine::Window window({.title = "Gallery", .width = 540, .height = 960, .hidden = shots});
    if (shots)
        gallery::Shoot(window, words[1]);
    else
        gallery::Show(window);
}
