#pragma once

#include "platform/core/Object.h"

#include <optional>

// What a screen is opened with, by name: {{"mediaID", id}, {"bookType", 2}}, or nothing at all.
class Params {
public:
    Params(std::nullptr_t) {}
    Params(const QVariantMap& values = {}) : values(values) {}
    Params(std::initializer_list<std::pair<QString, QVariant>> values) : values(values) {}

    explicit operator bool() const { return values.has_value(); }
    QVariantMap map() const { return values.value_or(QVariantMap()); }
    QVariant operator[](const QString& name) const { return map().value(name); }

private:
    std::optional<QVariantMap> values;
};

// Declares a parameter that a screen accepts, and the type that is expected: "NSString", "NSInteger", the
// name of a class, or "id" for anything.
struct Scheme {
    enum Presence : bool { Required, Optional };

    bool optional = false;
    QString paramClass;

    Scheme(Presence presence, const QString& paramClass)
        : optional(presence == Optional), paramClass(paramClass) {}

    // Whether the object may be shown with its parameters. Sets those that are declared and fit onto the
    // properties of their names: book-list-id onto bookListId.
    static bool validObject(Object& object);
    // Gives a page that another page contains its parameters; it is used however they fit.
    static void applyParams(const Params& params, Object& object);

    static QString propertyNameFromParamName(const QString& name);
    bool accepts(const QVariant& value) const;
};
using Schemes = QMap<QString, Scheme>;

// Adopted by screens that say what they accept.
class Routable {
public:
    virtual ~Routable() = default;
    virtual Schemes schemes() const = 0;
};

// What the router gave an object, also what the object doesn't declare.
Params params(const Object& object);
void setParams(Object& object, const Params& params);
