#pragma once

#include <QPointF>
#include <QString>

#include <optional>

class UIView;

// What a person points at: a text, a view or a point of the screen. A text is that of a label, a button or a
// field, a placeholder, or an accessibility label; a part of it is enough where no text is just this.
struct Target {
    Target(const char* text) : text(QString::fromUtf8(text)) {}
    Target(const QString& text) : text(text) {}
    Target(const QPointF& point) : point(point) {}
    Target(double x, double y) : point(QPointF(x, y)) {}
    Target(const UIView* view) : view(view) {}
    template <typename Pointer>
    requires requires(const Pointer& pointer) { static_cast<const UIView*>(pointer.get()); }
    Target(const Pointer& view) : view(view.get()) {}

    // Where the text is there several times: the one nearest to another text, or one by reading order.
    Target near(const QString& other) const;
    Target at(int index) const;

    QString description() const;

    QString text;
    QString neighbour;
    std::optional<int> index;
    std::optional<QPointF> point;
    const UIView* view = nullptr;
};

// tap(the("删除").near("三体"))
inline Target the(const QString& text) { return text; }
