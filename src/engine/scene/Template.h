#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Element.h"

namespace engine {

// A tree of objects as a file describes it, to be made as often as it is needed; docs/templates.md has the format.
class Template {
public:
    // `name` is that of its root object if the file gives none. Throws TemplateError when the text can't be read, or
    // uses a template that isn't there. The assets must live as long as the template.
    Template(std::string name, std::string_view xml, std::string file, Assets& assets);

    // Hooks run when all of it stands in its place with its fields set. What is wrong in it is logged.
    Object& Instantiate(Object& parent) const;

    // Everything that is wrong in it, each with file and line. No hook runs.
    std::vector<std::string> Check() const;

    // Whether its objects belong on a canvas; others belong in the world.
    bool IsOnCanvas() const { return _root.name == "rect"; }

    // A value from the root object's element, without making anything: item->Get<Vec2>("size").
    template <class T>
    T Get(std::string_view attribute, T otherwise = {}) const {
        if (const Attribute* found = _root.Find(attribute)) Read({found->value}, otherwise);
        return otherwise;
    }

private:
    Element Expanded(Element element);
    std::unique_ptr<Object> Build(std::vector<std::string>& complaints) const;

    Element _root;
    int _size = 0;  // how many elements it has, with those of the templates that it uses
    Assets& _assets;
};

}  // namespace engine
