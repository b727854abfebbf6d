/*
 * Turns the text of a template into a tree of elements, and that tree into objects as often as
 * asked. The constructor reads the text and replaces each `use` once, throwing when that fails.
 * Build then makes a tree without a parent, first all objects and components, then their fields,
 * and collects complaints instead of stopping at an unknown component. Instantiate logs these and
 * adopts the tree, which is when hooks can run; Check returns them and drops the tree.
 */
#include "engine/scene/Template.h"

#include <algorithm>

#include "base/Log.h"
#include "engine/scene/Checked.h"

namespace engine {

// Lays what a user of a template says over the template: values replace values, components go into the one of their
// kind, objects into the one of their name, and what isn't there yet is added.
static void LayOver(Element& base, const Element& over) {
    for (auto& attribute : over.attributes) {
        auto same = std::ranges::find(base.attributes, attribute.name, &Attribute::name);
        // The whole attribute is copied, so its place becomes that of the user's text as well.
        same == base.attributes.end() ? base.attributes.push_back(attribute) : void(*same = attribute);
    }
    if (!over.text.empty()) base.text = over.text;
    const bool isComponent = !base.IsObject();
    // Values of a name that the user gives are dropped as a group before his are added: three
    // `point` values below two new ones leave two, not five. Values of other names stay.
    if (isComponent)  // its children are values
        std::erase_if(base.children, [&over](const Element& value) {
            return std::ranges::find(over.children, value.name, &Element::name) != over.children.end();
        });
    for (auto& child : over.children) {
        auto same = std::ranges::find_if(base.children, [&child](const Element& other) {
            if (!child.IsObject()) return other.name == child.name;
            // Objects match by their `name` attribute alone, whatever their element is called; one
            // without a name is always added.
            const Attribute *name = child.Find("name"), *otherName = other.Find("name");
            return other.IsObject() && name && otherName && name->value == otherName->value;
        });
        isComponent || same == base.children.end() ? base.children.push_back(child) : LayOver(*same, child);
    }
}

Template::Template(std::string name, std::string_view xml, std::string file, Assets& assets) : _assets(assets) {
    // A template that uses itself is loaded again inside its own constructor, so the count climbs
    // until the 21st level throws. Inside counts down on that way out too, which leaves the
    // counter right for the next template.
    static int depth = 0;  // templates are loaded when others use them
    struct Inside {
        Inside() { ++depth; }
        ~Inside() { --depth; }
    } inside;
    if (depth > 20) throw TemplateError(file + ": uses itself");
    Element root = ReadElement(xml, std::move(file));
    // Added before expansion: if the root is itself a `use`, this name is laid over that of the
    // used template.
    if (!root.Find("name")) root.attributes.push_back({"name", std::move(name), root.place});
    _root = Expanded(std::move(root));
}

// The element with the template that it uses in place of each `use`. Its size has a limit, since a few templates that
// use each other tenfold would fill the memory.
Element Template::Expanded(Element element) {
    constexpr int Most = 20'000;
    if (++_size > Most) throw TemplateError(At(element.place, "this template is too large"));
    // Children come first, so what is laid over a used template below holds no `use` any more.
    for (auto& child : element.children) child = Expanded(std::move(child));
    if (element.name != "use") return element;
    const Attribute* name = element.Find("template");
    auto used = name ? _assets.Find<const Template>(name->value) : nullptr;
    if (!used) throw TemplateError(At(element.place, fmt::format("no template '{}'", name ? name->value : "")));
    // Checked before the copy is made. Seven uses of a template of 3,000 elements come to 21,000
    // and throw, while six still fit if little else is there.
    if ((_size += used->_size) > Most) throw TemplateError(At(element.place, "this template is too large"));
    // Otherwise LayOver would put this attribute on the root of the result.
    std::erase_if(element.attributes, [](const Attribute& attribute) { return attribute.name == "template"; });
    // A copy, since other users share the template. It keeps the used root's element name, so a
    // used `rect` stays a `rect`.
    Element result = used->_root;
    LayOver(result, element);
    return result;
}

// Makes the whole tree first, so that every reference finds what it names, then sets the fields.
class TemplateBuilder {
public:
    TemplateBuilder(Assets& assets, std::vector<std::string>& complaints) : _assets(assets), _complaints(complaints) {}

    void Make(const Element& element, Object& object) {
        Made made{element, object, nullptr};
        if (element.name == "rect")
            made.component = &object.Add(FindComponent("Rectangle"));
        else if (element.name != "object")
            _complaints.push_back(At(element.place, "expected an object, not " + element.name));
        // An object is noted before its children and components, so its own fields are set before
        // theirs. The entries refer to elements and objects without owning them; both must outlive
        // the builder.
        _made.push_back(made);
        for (auto& child : element.children) {
            if (child.IsObject())
                Make(child, object.AddChild(NameOf(child)));
            else
                AddComponent(child, object);
        }
    }

    void SetFields() {
        for (auto& made : _made) {
            FieldSource source;
            source.object = &made.object;
            source.assets = &_assets;
            source.complaints = &_complaints;
            // A `rect` has one entry for its component and its object. Both read through this one
            // reader, and only then is it asked for what nobody knew.
            FieldReader reader(made.element, source, _complaints);
            if (made.component) {
                made.component->Fields(reader);
                made.component->FieldsChanged();
            }
            const bool isObject = made.element.IsObject();
            if (isObject) {
                made.object.Fields(reader);
                // Transform::Fields hands out the bare members, so no setter has marked the world
                // matrix as outdated.
                made.object.transform.MarkMoved();
            }
            reader.FindUnknown(!isObject);
        }
    }

    static std::string NameOf(const Element& element) {
        const Attribute* name = element.Find("name");
        // An object without a name is called after its element, such as "rect".
        return name ? name->value : element.name;
    }

private:
    struct Made {
        const Element& element;
        Object& object;
        Component* component;
    };
    void AddComponent(const Element& element, Object& object) try {
        auto make = FindComponent(element.name);
        if (!make) throw FieldError("no component " + element.name);
        // When Add throws, no entry is made: the component is left out with a complaint, and the
        // rest of the tree is still built.
        _made.push_back({element, object, &object.Add(make)});
    } catch (const std::exception& error) {  // some don't stand beside each other
        _complaints.push_back(At(element.place, error.what()));
    }

    Assets& _assets;
    std::vector<std::string>& _complaints;
    std::vector<Made> _made;
};

std::unique_ptr<Object> Template::Build(std::vector<std::string>& complaints) const {
    auto object = std::make_unique<Object>(TemplateBuilder::NameOf(_root));
    TemplateBuilder builder(_assets, complaints);
    builder.Make(_root, *object);
    builder.SetFields();
    return object;
}

Object& Template::Instantiate(Object& parent) const {
    std::vector<std::string> complaints;
    auto object = Build(complaints);
    for (auto& complaint : complaints) logs::Error("{}", complaint);
    // Adopting comes last, so hooks find the fields set. Complaints don't prevent it.
    return parent.Adopt(std::move(object));
}

static void AskAll(const Object& object, const std::function<void(const std::string&)>& complain) {
    // Asks only the first Checked of each object; an empty answer means that nothing is wrong.
    if (const auto* checked = object.Get<Checked>())
        if (const std::string complaint = checked->Complaint(); !complaint.empty()) complain(complaint);
    for (const Object* child : object.Children()) AskAll(*child, complain);
}

std::vector<std::string> Template::Check() const {
    std::vector<std::string> complaints;
    // The built tree lives until the end of this statement, long enough for the walk. Objects
    // don't remember their elements, so these complaints carry the root's place.
    AskAll(*Build(complaints), [&](auto& complaint) { complaints.push_back(At(_root.place, complaint)); });
    return complaints;
}

}  // namespace engine
