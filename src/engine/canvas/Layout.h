#pragma once
#include "engine/canvas/LayoutNode.h"
#include <string_view>

// Makes objects from layout files, art/layouts/NAME.xml: <layout> holds templates and one element. An element is an
// object with the component it is named after, a rectangle and whatever its attributes ask for besides; its children
// stand below it. An unknown element or attribute fails with file and line.
//
//   <Column name="list" anchor="left" spacing="gap" Group.alpha="0.5" with="Mask">
//       <Label name="title" text="Hello" style="heading"/>
//
// "with" adds components that need no attributes of their own; "Group.alpha" adds a Group and speaks to it alone.
class Layout {
public:
    static Object& Build(std::string_view name, Object* parent = nullptr);
    static Object& BuildFile(const std::string& path, Object* parent = nullptr);
    static std::string FileOf(const Object& element); // that it was built from, with all around it

    // A copy of a template, which is an element under a name of its own: in a layout file it is used as <NAME>, and its
    // attributes fill the "{places}" in it. Those of art/layouts/templates.xml are known everywhere.
    static Object& New(std::string_view templateName, Object* parent = nullptr);
    static Object& Originals(); // where objects stand that are only there to be copied

    // Makes a component known under its element's name. The attribute, if there is one, adds it to any element. Each
    // module does this for its components in one function that start-up calls. A later class takes the place of an
    // earlier one: the game's buttons that of the engine's.
    template <class T> static void Register(std::string_view element, std::string_view attribute = {})
    {
        Register(element, attribute, ComponentKind::Of<T>());
    }

private:
    static void Register(std::string_view element, std::string_view attribute, const ComponentKind& kind);
};
