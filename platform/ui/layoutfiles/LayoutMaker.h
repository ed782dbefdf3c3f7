#pragma once

#include "platform/ui/layoutfiles/LayoutFile.h"

// Makes the objects of one layout file, or of a part of it, and connects them.
class LayoutMaker {
public:
    LayoutMaker(const LayoutFile& file, Object* owner);

    // What lies around the elements to be made, for their actions.
    void setAround(int index, Object* object) { made[index] = object; }

    Ref<Object> make(int index); // with all that is in it; a controller without its view
    void fill(UIViewController& controller, int index);
    void makeView(UIViewController& controller, int index);
    void finish(); // once everything has been made

private:
    void apply(const LayoutElement& element, Object& object, bool toView);
    void makeChildren(int index, bool ofView);
    void place(int index, Object& around);
    static void put(Object* object, QObject& holder, const QMetaProperty& property);
    void registerPrototype(int index, UIView& list);
    void connectConstraints(const LayoutElement& element, UIView& view);
    void connectAction(const LayoutElement::Action& action, Object& sender);
    void connect(const LayoutElement::Outlet& outlet, Object* object);
    Object* objectAt(int index) const;

    const LayoutFile& file;
    Object* owner;
    std::vector<Ref<Object>> made;
    std::vector<int> order;
};
