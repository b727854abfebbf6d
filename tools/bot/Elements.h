#pragma once
#include <memory>
#include <string>
#include <vector>

namespace match3 {
class MechApi;
}
class ElementPrinter;

// What a round tells of the board elements in its level: a drawing of each, in the letters of level files, and every
// call that their listeners get, with its time and cell.
class Elements {
public:
    explicit Elements(match3::MechApi* api);  // once the round has loaded
    ~Elements();

    // Takes the place of all other listeners. To be called at each rest, since an undo makes other mice and mummies.
    void Listen();

    struct Drawing {
        std::string element;
        std::vector<std::string> rows;
        bool operator==(const Drawing&) const = default;
    };
    std::vector<Drawing> Draw() const;

private:
    std::vector<std::unique_ptr<ElementPrinter>> _printers;  // what prints the elements, in the order of their drawings
    std::unique_ptr<ElementPrinter> _goals;                  // prints what is told of goals; it has no drawing
    match3::MechApi* _api;
};
