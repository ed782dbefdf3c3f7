#include "platform/ui/components/Collapsible.h"

#include "platform/core/Log.h"
#include "platform/core/Properties.h"
#include "platform/ui/UIView.h"
#include "platform/ui/layoutfiles/LayoutFile.h"

namespace {
// A view's collapsible parts, and what it takes to bring them back.
class Collapse : public Object {
public:
    QList<NSLayoutConstraint::Attribute> parts;
    bool isCollapsed = false;

    static Collapse* of(const UIView* view) {
        return static_cast<Collapse*>(objectIn(view->attached("collapse")));
    }

    void close(UIView* view) {
        clipped = view->clipsToBounds();
        for (const auto part : std::as_const(parts)) {
            if (part == NSLayoutConstraint::Width || part == NSLayoutConstraint::Height)
                closeSize(view, part);
            else
                closeGap(view, part);
        }
    }

    void open(UIView* view) {
        for (const auto& constraint : std::exchange(added, {}))
            constraint->setActive(false);
        for (const auto& constraint : std::exchange(zeroed, {}))
            restore(*constraint);
        for (const auto& constraint : std::exchange(suspended, {})) {
            if (constraint->secondItem()) constraint->setActive(true);
        }
        view->setClipsToBounds(clipped);
    }

private:
    using Constraints = QList<Ref<NSLayoutConstraint>>;

    static Constraints heldFrom(UIView* holder) {
        Constraints all;
        for (; holder; holder = holder->superview())
            all << holder->constraints();
        return all;
    }

    void closeSize(UIView* view, NSLayoutConstraint::Attribute size) {
        for (const auto& constraint : heldFrom(view)) {
            if (constraint->firstItem() != view || constraint->firstAttribute() != size) continue;
            if (!constraint->secondItem()) {
                zero(constraint);
                continue;
            }
            constraint->setActive(false);
            suspended << constraint;
        }
        added << (LayoutAnchor{view, size} == 0);
        added.last()->setActive(true);
        view->setClipsToBounds(true);
    }

    void closeGap(UIView* view, NSLayoutConstraint::Attribute edge) {
        for (const auto& constraint : heldFrom(view->superview())) {
            if ((constraint->firstItem() == view && constraint->firstAttribute() == edge) ||
                (constraint->secondItem() == view && constraint->secondAttribute() == edge))
                zero(constraint);
        }
    }

    // Two neighbours may both close the gap between them; it opens with the last.
    void zero(const Ref<NSLayoutConstraint>& constraint) {
        const int closers = constraint->attached("closers").toInt();
        if (closers == 0) constraint->attach("openConstant", constraint->constant());
        constraint->attach("closers", closers + 1);
        constraint->setConstant(0);
        zeroed << constraint;
    }

    static void restore(NSLayoutConstraint& constraint) {
        const int closers = constraint.attached("closers").toInt() - 1;
        constraint.attach("closers", closers);
        if (closers == 0) constraint.setConstant(constraint.attached("openConstant").toDouble());
    }

    Constraints zeroed, suspended, added;
    bool clipped = false;
};

[[maybe_unused]] const bool isCollapsibleAdded = [] {
    LayoutFile::addAttribute("collapsible", [](Object& object, const QString& text) {
        if (auto* view = qobject_cast<UIView*>(&object)) setCollapsible(view, qPrintable(text));
    });
    return true;
}();
}

void setCollapsible(UIView* view, const char* parts) {
    static const QHash<QString, NSLayoutConstraint::Attribute> named{
        {"left", NSLayoutConstraint::Left},   {"right", NSLayoutConstraint::Right},
        {"top", NSLayoutConstraint::Top},     {"bottom", NSLayoutConstraint::Bottom},
        {"width", NSLayoutConstraint::Width}, {"height", NSLayoutConstraint::Height}};
    const auto collapse = make<Collapse>();
    for (const QString& name : QString(parts).split(' ', Qt::SkipEmptyParts)) {
        if (named.contains(name))
            collapse->parts << named[name];
        else
            LogError("%1 has no collapsible part \"%2\"", view->className(), name);
    }
    view->attach("collapse", QVariant::fromValue(Ref<Object>(collapse)));
}

void setCollapsed(UIView* view, bool collapsed) {
    Collapse* collapse = Collapse::of(view);
    if (!collapse) {
        LogError("nothing of this %1 is collapsible", view->className());
        return;
    }
    if (std::exchange(collapse->isCollapsed, collapsed) == collapsed) return;
    collapsed ? collapse->close(view) : collapse->open(view);
}

bool isCollapsed(const UIView* view) {
    const Collapse* collapse = Collapse::of(view);
    return collapse && collapse->isCollapsed;
}
