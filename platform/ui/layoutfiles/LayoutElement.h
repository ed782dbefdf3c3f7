#pragma once

#include "platform/ui/UIControl.h"
#include "platform/ui/layoutfiles/LayoutRule.h"

#include <QMetaProperty>

// What a layout file says about one object, looked up and converted once, so that making it again is quick.
struct LayoutElement {
    enum Place {
        TopLevel,
        Subview,
        PageView, // in the view of the controller around it
        Gesture,  // recognizes on the view around it
        InProperty,
        Prototype, // a cell that a list makes again and again
        Loose      // kept by its outlet alone
    };
    // The last property's value, found through the objects of those before it.
    using Path = QList<QMetaProperty>;
    static constexpr int owner = -1; // in place of an element: whoever loads the file

    struct Setting {
        Path path;
        QVariant value;
    };
    struct Extra { // an attribute of the application's own
        void (*set)(Object&, const QString&);
        QString text;
    };
    struct Outlet {
        int holder;
        QByteArray property;
    };
    struct Action {
        int target;
        QByteArray method;
        UIControl::Events events;
    };
    struct Constraint {
        LayoutRule rule;
        int item = 0;
        std::optional<Outlet> outlet;
    };

    QString className;
    const QMetaObject* type = nullptr;
    int line = 0;
    int parent = owner;
    int end = 0; // what lies in it follows it, up to here
    Place place = TopLevel;
    Path property; // its place in a property
    QStringList names;
    QString identifier;
    QSizeF size; // of what has nothing around it
    QList<Setting> settings;
    QList<Extra> extras;
    QList<Outlet> outlets;
    QList<Action> actions;
    QList<Constraint> constraints;

    bool isController() const;
    // Whether this belongs to the view of a controller, which is made later than the controller.
    static bool isOfView(const Path& path) {
        return !path.isEmpty() && qstrcmp(path.first().name(), "view") == 0;
    }
    bool waitsForView() const { return place == PageView || (place == InProperty && isOfView(property)); }
};
