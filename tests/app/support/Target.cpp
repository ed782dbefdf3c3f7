/*
 * Narrows a target by copying it, so that the one it came from stays as it was, and puts targets
 * into words.
 */
#include "tests/app/support/Target.h"

#include "platform/ui/UIView.h"

Target Target::near(const QString& other) const {
    Target narrowed = *this;
    narrowed.neighbour = other;
    return narrowed;
}

Target Target::at(int number) const {
    Target narrowed = *this;
    narrowed.index = number;
    return narrowed;
}

QString Target::description() const {
    // A point goes before a text, and a text before a view. at(0) is told too, for the optional is
    // tested and not its number.
    if (point) return QString("the point %1, %2").arg(point->x()).arg(point->y());
    if (text.isEmpty()) return view ? QString("a ") + view->metaObject()->className() : "a null view";
    return '"' + text + '"' + (neighbour.isEmpty() ? "" : " near \"" + neighbour + '"') +
           (index ? QString(" at %1").arg(*index) : "");
}
