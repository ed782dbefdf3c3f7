/*
 * Reads the XML of a layout into a flat list of elements and checks it against the classes'
 * meta-objects, without making objects. Elements stand in file order, a parent before its
 * children, and end marks where its subtree stops. While reading, places, settings and constraints
 * are worked out and the texts of outlets and actions are set aside by index; connectAll resolves
 * names afterwards, when later elements are known too. Mistakes are added to the file's faults and
 * reading goes on where it can. LayoutMaker later relies on the places and paths found here.
 */
#include "platform/ui/layoutfiles/LayoutReader.h"

#include "platform/core/Classes.h"
#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/layoutfiles/PropertyTexts.h"

#include <QMetaSequence>
#include <QSequentialIterable>

namespace {
// False for a null type, so an unknown class needs no check beforehand.
template <typename T>
bool is(const QMetaObject* type) {
    return type && type->inherits(&T::staticMetaObject);
}

// The class of the objects that a property holds: itself, or one after the other in a list.
const QMetaObject* classIn(QMetaType type) {
    if (const RefType* ref = RefType::of(type)) return ref->objectClass;
    if (type.flags().testFlag(QMetaType::PointerToQObject)) return type.metaObject();
    return nullptr;
}

// Makes an empty value of the type just to ask its container what it holds. Strings are turned
// away first, as they are values here and not lists.
const QMetaObject* elementClassIn(QMetaType type) {
    QVariant list(type);
    if (type.id() == QMetaType::QString || !list.canConvert<QSequentialIterable>()) return nullptr;
    return classIn(list.view<QSequentialIterable>().metaContainer().valueMetaType());
}

// The object's class must be the held class or derive from it. A property for a single object is
// tried before a list.
bool holds(const QMetaProperty& property, const QMetaObject* type) {
    const QMetaObject* held = classIn(property.metaType());
    if (!held) held = elementClassIn(property.metaType());
    return held && type->inherits(held);
}

// An unknown name gives index -1 and with it an invalid property, which callers have to check for.
// The type must not be null.
QMetaProperty propertyNamed(const QMetaObject* type, const QString& name) {
    return type->property(type->indexOfProperty(name.toUtf8()));
}

bool hasMethod(const QMetaObject* type, const QByteArray& name) {
    // Starts behind QObject's own methods, so deleteLater, for instance, cannot be named as an
    // action. Signals are left out, and so is whatever needs more than the sender.
    for (int index = QObject::staticMetaObject.methodCount(); type && index < type->methodCount(); index++) {
        const QMetaMethod method = type->method(index);
        if (method.name() == name && method.parameterCount() < 2 &&
            method.methodType() != QMetaMethod::Signal)
            return true;
    }
    return false;
}

UIControl::Events eventsOf(const QMetaObject* type, const QString& name) {
    // Enum keys begin with a capital: "editingDidEnd" is looked up as "EditingDidEnd".
    if (!name.isEmpty())
        return UIControl::Events(QMetaEnum::fromType<UIControl::Events>().keyToValue(
            (name.left(1).toUpper() + name.mid(1)).toLatin1()));
    static const QStringList editors{"UITextField"};
    static const QStringList choosers{"UISwitch",      "UISlider",     "UISegmentedControl",
                                      "UIPageControl", "UIDatePicker", "UIPickerView"};
    // Goes up through the base classes, so a subclass of UITextField also reports EditingChanged.
    // What matches neither list gets TouchUpInside.
    for (; type; type = type->superClass()) {
        if (editors.contains(type->className())) return UIControl::EditingChanged;
        if (choosers.contains(type->className())) return UIControl::ValueChanged;
    }
    return UIControl::TouchUpInside;
}
}

QHash<QString, void (*)(Object&, const QString&)>& LayoutReader::extraAttributes() {
    // Shared by all readers and created on first use, so attributes can be added before any reader
    // exists.
    static QHash<QString, void (*)(Object&, const QString&)> attributes;
    return attributes;
}

void LayoutReader::fault(int index, const QString& what) {
    // A negative index means the place the parser has reached. Faults found by connectAll need the
    // line kept in the element, because the parser is at the end by then.
    const int line = index < 0 ? xml.lineNumber() : file.elements_[index].line;
    file.faults_ << QString("%1.xml:%2: %3").arg(file.name_).arg(line).arg(what);
}

// "At most" is written as it is meant, although XML wants the sign escaped.
void LayoutReader::read(const QByteArray& text) {
    // A bare "<" is not allowed in an attribute value, so width="<=200" would end the parsing. No
    // line breaks are added, so line numbers stay right.
    xml.addData(QByteArray(text).replace("<=", "&lt;="));
    if (!xml.readNextStartElement()) return fault(-1, xml.errorString());
    const QString name = file.name_.section('/', -1);
    // Without an owner attribute the last part of the name is the class:
    // "BookStore/BookDetailController" gives BookDetailController. Null when there is no such
    // class, and then nothing is found in the owner.
    ownerType = Classes::named(
        xml.attributes().hasAttribute("owner") ? xml.attributes().value("owner").toString() : name);
    // A layout root is only a wrapper around several top-level elements; any other root is itself
    // the one top-level element.
    if (xml.name() == u"layout")
        readElements(LayoutElement::owner);
    else
        readElement(LayoutElement::owner);
    // What was read before the error stays in the list and is still connected below.
    if (xml.hasError()) fault(-1, xml.errorString());
    // A file that describes its own class has no owner beside it.
    if (!file.elements_.isEmpty() && file.elements_.first().type == ownerType) ownerType = nullptr;
    connectAll();
}

void LayoutReader::readElements(int parent) {
    // Stops at the parent's end tag, so readElement has to consume its element completely, the
    // faulty ones included.
    while (xml.readNextStartElement())
        readElement(parent);
}

void LayoutReader::readElement(int parent) {
    const int index = file.elements_.size();
    LayoutElement element;
    element.className = xml.name().toString();
    element.type = Classes::named(element.className);
    element.line = xml.lineNumber();
    element.parent = parent;
    // Added before its children, which gives the parent-first order. From here on the element is
    // reached by index, since adding children can move the list's storage.
    file.elements_ << element;
    if (!element.type) {
        // fault takes the line from the list, so the element is removed only afterwards. Its whole
        // content is skipped, and the next element gets the same index.
        fault(index, "there is no class " + element.className);
        file.elements_.removeLast();
        return xml.skipCurrentElement();
    }
    const QXmlStreamAttributes attributes = xml.attributes();
    // The identifier comes before findPlace, which tells prototypes by it, and the place before
    // the attributes, since it decides what a plain width or height means. checkPlace needs the
    // finished settings and constraints.
    file.elements_[index].identifier = attributes.value("reuseIdentifier").toString();
    findPlace(index, attributes.value("in").toString());
    for (const auto& attribute : attributes)
        readAttribute(index, attribute.name().toString(), attribute.value().toString());
    checkPlace(index);
    readElements(index);
    // One past the last descendant: an element 3 without children ends at 4, one with two
    // childless children at 6.
    file.elements_[index].end = file.elements_.size();
}

// Attributes

void LayoutReader::readAttribute(int index, const QString& name, const QString& text) {
    LayoutElement& element = file.elements_[index];
    const bool isView = is<UIView>(element.type);
    if (name == "in" || (element.parent < 0 && (name == "initial" || name == "owner"))) return;
    // An outlet's name also serves as an id, so constraints can refer to the element by it.
    // Several names are separated by spaces.
    if (name == "id" || name == "outlet") {
        element.names << text.split(' ', Qt::SkipEmptyParts);
        if (name == "outlet") outletTexts[index] = text;
        return;
    }
    if (name == "action") {
        actionTexts[index] = text;
        return;
    }
    if (isView && name == "edges") {
        const QList<LayoutRule> rules = LayoutRule::readEdges(text);
        if (rules.isEmpty()) fault(index, QString("edges=\"%1\" are no insets").arg(text));
        // The 0 is a placeholder until connectConstraints enters the real item.
        for (const LayoutRule& rule : rules)
            element.constraints << LayoutElement::Constraint{rule, 0, {}};
        return;
    }
    // On a view these names mean constraints even if it has a property of that name; on other
    // objects they are ordinary properties.
    if (!isView || !LayoutRule::isAttribute(name)) return readProperty(index, name, text);

    // What is not put into a view's container takes a plain number as its starting size:
    // width="320" on a cell sets the size, while width="<=320" is still a constraint.
    const bool standsAlone =
        element.place != LayoutElement::Subview && element.place != LayoutElement::PageView;
    // One attribute may hold several rules, as in "&gt;=100;<=200", and a bad one does not stop
    // the others.
    for (const QString& part : text.split(';', Qt::SkipEmptyParts)) {
        bool isNumber = false;
        const double number = part.toDouble(&isNumber);
        if (standsAlone && isNumber && name == "width") {
            element.size.setWidth(number);
        } else if (standsAlone && isNumber && name == "height") {
            element.size.setHeight(number);
        } else if (const auto rule = LayoutRule::read(name, part)) {
            element.constraints << LayoutElement::Constraint{*rule, 0, {}};
        } else {
            fault(index, QString("%1=\"%2\" is no constraint").arg(name, part.trimmed()));
        }
    }
}

// Follows a dotted path by the declared classes, as there are no objects yet. Empty when a name is
// unknown or when a step before the last holds no object.
LayoutElement::Path LayoutReader::findProperty(const QMetaObject* type, const QString& path) const {
    LayoutElement::Path found;
    for (const QString& name : path.split('.')) {
        if (!type) return {};
        found << propertyNamed(type, name);
        if (!found.last().isValid()) return {};
        type = classIn(found.last().metaType());
    }
    return found;
}

void LayoutReader::readProperty(int index, const QString& name, const QString& text) {
    LayoutElement& element = file.elements_[index];
    const LayoutElement::Path path = findProperty(element.type, name);
    if (path.isEmpty()) {
        // A real property wins over an added attribute of the same name.
        if (auto* set = extraAttributes().value(name))
            element.extras << LayoutElement::Extra{set, text};
        else
            fault(index, QString("%1 has no property %2").arg(element.className, name));
        return;
    }
    if (!path.last().isWritable())
        return fault(index, QString("%1.%2 cannot be set").arg(element.className, name));
    // Converted once here, so a wrong text is reported at reading and LayoutMaker only has to
    // write the value.
    if (const auto value = valueFromText(path.last(), text))
        element.settings << LayoutElement::Setting{path, *value};
    else
        fault(
            index,
            QString("\"%1\" is no %2 for %3.%4").arg(text, path.last().typeName(), element.className, name));
}

// Places

void LayoutReader::findPlace(int index, const QString& property) {
    LayoutElement& element = file.elements_[index];
    // A top-level element keeps the place it started with.
    if (element.parent < 0) return;
    const LayoutElement& around = file.elements_[element.parent];
    // A class can name in its "children" info the property that takes children without an in
    // attribute.
    const int shared = around.type->indexOfClassInfo("children");
    const QString path = !property.isEmpty() ? property
                         : shared >= 0       ? QString::fromLatin1(around.type->classInfo(shared).value())
                                             : QString();
    if (!path.isEmpty()) {
        element.property = findProperty(around.type, path);
        if (!element.property.isEmpty() && holds(element.property.last(), element.type)) {
            element.place = LayoutElement::InProperty;
            return;
        }
        // Only an in that was written out is a fault when it does not fit. With the class's own
        // default the search goes on, so a gesture recognizer can still be attached to such a
        // view.
        if (!property.isEmpty())
            return fault(index,
                         QString("%1.%2 holds no %3").arg(around.className, property, element.className));
    }
    // Asked before Subview, because a list that is a view would otherwise take its cells as
    // ordinary subviews. Without a reuseIdentifier a view in a list is Loose: it is made but not
    // added.
    const bool isInList = around.type->indexOfClassInfo("prototypes") >= 0;
    if (is<UIGestureRecognizer>(element.type) && is<UIView>(around.type))
        element.place = LayoutElement::Gesture;
    else if (is<UIView>(element.type) && isInList)
        element.place = element.identifier.isEmpty() ? LayoutElement::Loose : LayoutElement::Prototype;
    else if (is<UIView>(element.type) && is<UIView>(around.type))
        element.place = LayoutElement::Subview;
    else if (is<UIView>(element.type) && is<UIViewController>(around.type))
        element.place = LayoutElement::PageView;
    else
        fault(index, QString("%1 has no place in %2; say which property takes it with in=\"…\"")
                         .arg(element.className, around.className));
}

// Only classes that say Q_CLASSINFO("arranges", "yes") place their subviews themselves.
void LayoutReader::checkPlace(int index) {
    const LayoutElement& element = file.elements_[index];
    if (element.place != LayoutElement::Subview && element.place != LayoutElement::PageView) return;
    if (file.elements_[element.parent].type->indexOfClassInfo("arranges") >= 0) return;
    // One flag for each direction. Leading and top satisfy both; width and top leave the
    // horizontal one open, as a size gives no position.
    bool isPlaced[2] = {false, false};
    for (const LayoutElement::Setting& setting : element.settings) {
        const QByteArray name = setting.path.first().name();
        // Any of these settles the position without constraints.
        if (name == "frame" || name == "autoresizingMask" || name == "center") return;
    }
    for (const LayoutElement::Constraint& constraint : element.constraints) {
        const auto attribute = constraint.rule.attribute;
        isPlaced[0] |= attribute == NSLayoutConstraint::Left || attribute == NSLayoutConstraint::Right ||
                       attribute == NSLayoutConstraint::Leading ||
                       attribute == NSLayoutConstraint::Trailing || attribute == NSLayoutConstraint::CenterX;
        isPlaced[1] |= attribute == NSLayoutConstraint::Top || attribute == NSLayoutConstraint::Bottom ||
                       attribute == NSLayoutConstraint::CenterY;
    }
    // Only without a single constraint; an outlet that has some must be complete in both
    // directions.
    if (element.constraints.isEmpty() && outletTexts.contains(index)) return; // left to the code
    if (!isPlaced[0]) fault(index, element.className + " has no place from left to right");
    if (!isPlaced[1]) fault(index, element.className + " has no place from top to bottom");
}

// Connections

void LayoutReader::connectAll() {
    for (int index = 0; index < file.elements_.size(); index++) {
        connectOutlets(index);
        for (const QString& action : actionTexts.value(index).split(' ', Qt::SkipEmptyParts))
            connectAction(index, action);
        connectConstraints(index);
    }
}

// The nearest element from here outwards that has such a property, else the owner. A cell that is made again
// and again keeps its outlets to itself.
std::optional<LayoutElement::Outlet> LayoutReader::findOutlet(int from, const QString& name,
                                                              const QMetaObject* type) const {
    const auto fits = [&](const QMetaObject* holder) {
        if (!holder) return false;
        const QMetaProperty property = propertyNamed(holder, name);
        return property.isValid() && property.isWritable() && holds(property, type);
    };
    for (int holder = from; holder != LayoutElement::owner; holder = file.elements_[holder].parent) {
        // The prototype itself is tried before the search ends, so a cell's own outlets are found
        // but not those of its list or controller.
        if (fits(file.elements_[holder].type)) return LayoutElement::Outlet{holder, name.toUtf8()};
        if (file.elements_[holder].place == LayoutElement::Prototype) return {};
    }
    if (fits(ownerType)) return LayoutElement::Outlet{LayoutElement::owner, name.toUtf8()};
    return {};
}

void LayoutReader::connectOutlets(int index) {
    LayoutElement& element = file.elements_[index];
    // The search starts at the parent, so an element is not put into a property of its own.
    for (const QString& name : outletTexts.value(index).split(' ', Qt::SkipEmptyParts)) {
        if (const auto outlet = findOutlet(element.parent, name, element.type))
            element.outlets << *outlet;
        else
            fault(index, QString("nothing around %1 has an outlet %2 for it").arg(element.className, name));
    }
}

// "buy", or with the event in front: "editingDidEnd:save".
void LayoutReader::connectAction(int index, const QString& text) {
    LayoutElement& element = file.elements_[index];
    // The part after the last colon, or the whole text when there is none.
    const QByteArray method = text.section(':', -1).toUtf8();
    const UIControl::Events events =
        eventsOf(element.type, text.contains(':') ? text.section(':', 0, 0) : "");
    if (events == 0) return fault(index, "there is no event " + text.section(':', 0, 0));
    // Unlike outlets, actions may lead out of a prototype; LayoutMaker gives the cell's maker the
    // objects around it for this.
    for (int target = element.parent; target != LayoutElement::owner;
         target = file.elements_[target].parent) {
        if (!hasMethod(file.elements_[target].type, method)) continue;
        element.actions << LayoutElement::Action{target, method, events};
        return;
    }
    if (!hasMethod(ownerType, method))
        return fault(index, QString("nothing around %1 has a slot %2").arg(element.className, method));
    element.actions << LayoutElement::Action{LayoutElement::owner, method, events};
}

void LayoutReader::connectConstraints(int index) {
    for (LayoutElement::Constraint& constraint : file.elements_[index].constraints) {
        const LayoutRule& rule = constraint.rule;
        // A rule that names no item refers to the view itself, as for a height that depends on its
        // own width.
        constraint.item = index;
        if (rule.item == "super") {
            constraint.item = file.elements_[index].parent;
            if (constraint.item < 0) fault(index, "what stands alone has nothing around it to keep to");
        } else if (!rule.item.isEmpty()) {
            constraint.item = findItem(index, rule.item);
            if (constraint.item < 0) fault(index, "there is no element " + rule.item);
        }
        if (rule.outlet.isEmpty()) continue;
        // Starts at the view itself and not at its parent, so a view can hold its own constraints
        // in properties.
        constraint.outlet = findOutlet(index, rule.outlet, &NSLayoutConstraint::staticMetaObject);
        if (!constraint.outlet) fault(index, "there is no outlet for the constraint " + rule.outlet);
    }
}

// The nearest of that name, looking first among those that lie together with this one.
int LayoutReader::findItem(int index, const QString& name) const {
    for (int around = index; around != LayoutElement::owner;) {
        around = file.elements_[around].parent;
        // Each round covers the parent and its subtree, then the next one outwards, and at last
        // the whole file. With a parent 3 that ends at 8 the first round looks at 3 to 7; among
        // equal names there the first in the file wins.
        const int first = around < 0 ? 0 : around;
        const int end = around < 0 ? file.elements_.size() : file.elements_[around].end;
        for (int other = first; other < end; other++) {
            if (file.elements_[other].names.contains(name)) return other;
        }
    }
    return -1;
}
