/*
 * Turns the elements of a read layout file into live objects in two passes. make, fill and
 * makeView create objects from the outside inwards, set their properties and hand them to what
 * surrounds them; finish then connects constraints, outlets and actions, which may point at
 * elements made later. The passes share made, which holds objects by element index, and order,
 * which lists what make created. A controller comes without its view, whose part of the file waits
 * for makeView. A prototype is only registered with its list, as a function that runs a new maker.
 */
#include "platform/ui/layoutfiles/LayoutMaker.h"

#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/Properties.h"
#include "platform/ui/UIBarButtonItem.h"
#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIViewController.h"

namespace {
// The object whose property is the last of the path.
QObject* followed(QObject& object, const LayoutElement::Path& path) {
    // The last step is left out because the caller reads or writes it: for a path a.b.c this reads
    // a and b and returns the object in b. Null when one of them holds nothing.
    QObject* holder = &object;
    for (int step = 0; holder && step + 1 < path.size(); step++)
        holder = objectIn(path[step].read(holder));
    return holder;
}

void call(QObject* target, const QByteArray& name, QObject* sender) {
    const QMetaObject* type = target->metaObject();
    // Inherited methods have the lower indexes, so going backwards finds a slot in the derived
    // class before one of the same name in its base.
    for (int index = type->methodCount() - 1; index >= 0; index--) {
        const QMetaMethod method = type->method(index);
        if (method.name() != name) continue;
        // invoke compares type names, so the sender goes in under the name that the slot declares
        // for its parameter.
        if (method.parameterCount() == 0)
            method.invoke(target, Qt::DirectConnection);
        else
            method.invoke(target, Qt::DirectConnection,
                          QGenericArgument(method.parameterTypeName(0), &sender));
        return;
    }
}
}

LayoutMaker::LayoutMaker(const LayoutFile& file, Object* owner)
    : file(file), owner(owner), made(file.elements().size()) {}

// Null for an owner that was not given and for an element that this maker neither made nor was
// told of; connect and connectAction then do nothing.
Object* LayoutMaker::objectAt(int index) const {
    return index == LayoutElement::owner ? owner : made[index].get();
}

Ref<Object> LayoutMaker::make(int index) {
    const LayoutElement& element = file.elements()[index];
    const Ref<Object> object = Classes::make(element.className);
    // Stored before the children are made, as makeChildren looks up their parent here. The entry
    // also keeps the object alive until something takes it.
    made[index] = object;
    order.push_back(index);
    if (auto* controller = qobject_cast<UIViewController*>(object.get())) {
        // File and index are what a later makeView of this element needs.
        controller->scene = file.shared_from_this();
        controller->sceneElement = index;
        fill(*controller, index);
        return object;
    }
    // Before the settings, so that a frame among them has the last word. A negative side becomes
    // 0: 120 by -1 gives 120 by 0.
    if (auto* view = qobject_cast<UIView*>(object.get()); view && !element.size.isNull())
        view->setSize(element.size.expandedTo({0, 0}));
    apply(element, *object, false);
    makeChildren(index, false);
    return object;
}

// Does not add the controller to order. For one that existed before, finish therefore connects
// what was made inside it, but neither wakes it nor connects the outlets and actions of its own
// element.
void LayoutMaker::fill(UIViewController& controller, int index) {
    made[index] = &controller;
    apply(file.elements()[index], controller, false);
    makeChildren(index, false);
}

void LayoutMaker::makeView(UIViewController& controller, int index) {
    made[index] = &controller;
    const auto& elements = file.elements();
    bool hasOwnView = false;
    // Going on at end skips what lies inside a child, so only direct children count: after a child
    // 1 whose end is 4 comes 4.
    for (int child = index + 1; child < elements[index].end; child = elements[child].end)
        hasOwnView |= elements[child].place == LayoutElement::InProperty && elements[child].waitsForView();
    // A blank view has to be there before the children, since PageView elements are added to
    // controller.view().
    if (!hasOwnView) controller.setView(::make<UIView>(UIScreen::mainScreen().bounds()));
    makeChildren(index, true);
    // After the children, because one of them may be the view that these settings reach into.
    apply(elements[index], controller, true);
}

void LayoutMaker::apply(const LayoutElement& element, Object& object, bool toView) {
    const bool isController = element.isController();
    for (const LayoutElement::Setting& setting : element.settings) {
        // A controller is applied once without and once with its view, and a setting belongs to
        // one of the two runs. Other objects take all their settings at once.
        if (isController && LayoutElement::isOfView(setting.path) != toView) continue;
        if (QObject* holder = followed(object, setting.path))
            setting.path.last().write(holder, setting.value);
    }
    // Extras belong to the run without the view, so the second run does not set them again.
    if (toView) return;
    for (const LayoutElement::Extra& extra : element.extras)
        extra.set(object, extra.text);
}

void LayoutMaker::makeChildren(int index, bool ofView) {
    const auto& elements = file.elements();
    for (int child = index + 1; child < elements[index].end; child = elements[child].end) {
        if (elements[child].waitsForView() == ofView || !elements[index].isController())
            place(child, *made[index]);
    }
}

void LayoutMaker::place(int index, Object& around) {
    const LayoutElement& element = file.elements()[index];
    if (element.place == LayoutElement::Prototype)
        return registerPrototype(index, static_cast<UIView&>(around));
    // The casts below rely on LayoutReader, which chose the place by the classes of both elements.
    const Ref<Object> object = make(index);
    switch (element.place) {
    case LayoutElement::Subview:
        static_cast<UIView&>(around).layoutFileContainer()->addSubview(static_cast<UIView*>(object.get()));
        return;
    case LayoutElement::PageView:
        static_cast<UIViewController&>(around).view()->layoutFileContainer()->addSubview(
            static_cast<UIView*>(object.get()));
        return;
    case LayoutElement::Gesture:
        static_cast<UIView&>(around).addGestureRecognizer(static_cast<UIGestureRecognizer*>(object.get()));
        return;
    case LayoutElement::InProperty:
        if (QObject* holder = followed(around, element.property))
            put(object.get(), *holder, element.property.last());
        return;
    // Nothing takes such an object here; made holds it as long as the maker lives, and an outlet
    // may take it in finish.
    default:
        return;
    }
}

// Into the property, or at the end of the list in it.
void LayoutMaker::put(Object* object, QObject& holder, const QMetaProperty& property) {
    QVariant value = QVariant::fromValue<QObject*>(object);
    const QMetaType type = property.metaType();
    const bool isList = !RefType::of(type) && !type.flags().testFlag(QMetaType::PointerToQObject);
    // A list is read, lengthened and written back whole, so a third object turns a list of two
    // into one of three.
    if (isList) value = property.read(&holder).toList() << value;
    if (fitInto(property.metaType(), value)) property.write(&holder, value);
}

void LayoutMaker::registerPrototype(int index, UIView& list) {
    QList<std::pair<int, QPointer<Object>>> around;
    for (int outer = file.elements()[index].parent; outer != LayoutElement::owner;
         outer = file.elements()[outer].parent)
        around.append({outer, made[outer].get()});
    // The list keeps this function, so it holds the objects around weakly; one that is gone comes
    // back as null and gets no actions. The file is held strongly, because the new maker has only
    // a reference to it. Objects set as surroundings are not in order, so finish works on the cell
    // alone.
    const auto maker = [file = file.shared_from_this(), index, around, owner = QPointer<Object>(owner)] {
        LayoutMaker maker(*file, owner);
        for (const auto& [outer, object] : around)
            maker.setAround(outer, object);
        const Ref<Object> cell = maker.make(index);
        maker.finish();
        return Ref<UIView>(static_cast<UIView*>(cell.get()));
    };
    list.registerPrototype(file.elements()[index].identifier, maker);
}

// Connections

void LayoutMaker::finish() {
    for (const int index : order) {
        const LayoutElement& element = file.elements()[index];
        Object* object = made[index].get();
        if (auto* view = qobject_cast<UIView*>(object)) connectConstraints(element, *view);
        for (const LayoutElement::Outlet& outlet : element.outlets)
            connect(outlet, object);
        for (const LayoutElement::Action& action : element.actions)
            connectAction(action, *object);
    }
    // Backwards, so that inner objects wake before those around them and find their connections
    // made: created as 0, 1, 2, they wake as 2, 1, 0.
    for (auto index = order.rbegin(); index != order.rend(); ++index) {
        Object* object = made[*index].get();
        if (auto* view = qobject_cast<UIView*>(object)) view->awakeFromNib();
        if (auto* controller = qobject_cast<UIViewController*>(object)) controller->awakeFromNib();
    }
}

void LayoutMaker::connect(const LayoutElement::Outlet& outlet, Object* object) {
    Object* holder = objectAt(outlet.holder);
    if (!holder) return;
    const QMetaObject* type = holder->metaObject();
    const int property = type->indexOfProperty(outlet.property);
    // Through put, so several objects that name the same list property are collected in it.
    if (property >= 0) put(object, *holder, type->property(property));
}

void LayoutMaker::connectConstraints(const LayoutElement& element, UIView& view) {
    for (const LayoutElement::Constraint& constraint : element.constraints) {
        const LayoutRule& rule = constraint.rule;
        UIView* other = nullptr;
        // A rule without a second attribute, such as a fixed width, has no other view. For "super"
        // the real superview counts, not the parent element, which may be a controller or a view
        // that puts its children into a container.
        if (rule.itemAttribute != NSLayoutConstraint::NotAnAttribute)
            other =
                rule.item == "super" ? view.superview() : qobject_cast<UIView*>(made[constraint.item].get());
        auto built = ::make<NSLayoutConstraint>(&view, rule.attribute, rule.relation, other,
                                                rule.itemAttribute, rule.multiplier, rule.constant);
        built->setPriority(rule.priority);
        built->identifier = rule.outlet;
        built->setActive(true);
        if (constraint.outlet) connect(*constraint.outlet, built.get());
    }
    // Whoever takes what stands alone gives it its place.
    const bool standsAlone = !view.superview() || element.place == LayoutElement::Prototype;
    if (standsAlone && !element.constraints.isEmpty())
        view.setTranslatesAutoresizingMaskIntoConstraints(true);
}

void LayoutMaker::connectAction(const LayoutElement::Action& action, Object& sender) {
    Object* target = objectAt(action.target);
    if (!target) return;
    const auto act = [target, method = action.method](QObject* sender) { call(target, method, sender); };
    // Only controls use the events; bar button items and recognizers are connected without them.
    if (auto* control = qobject_cast<UIControl*>(&sender))
        control->addTarget(
            target, [act](UIControl* sender) { act(sender); }, action.events);
    else if (auto* item = qobject_cast<UIBarButtonItem*>(&sender))
        item->setTarget(target, act);
    else if (auto* recognizer = qobject_cast<UIGestureRecognizer*>(&sender))
        recognizer->addTarget(target, [act](UIGestureRecognizer& sender) { act(&sender); });
}
