/*
 * Offers a chain of calls for layout constraints, with a shorthand for each common attribute. A
 * shorthand fetches the view's builder, a relation names the other side, mul, constant and
 * priority refine it, and install() makes the constraint. The result reads: attribute, relation,
 * other attribute times multiplier plus constant. Since a builder is kept and reused, its settings
 * carry over from one chain to the next. The match functions at the end do without builders, so
 * their constraints don't appear in constraints().
 */
#pragma once

#include "platform/ui/UIView.h"

// Makes constraints for one attribute of one view. What a step says holds until another step says otherwise,
// also for the next constraint:
//     layout_left(title).equalTo(layout_right(icon)).constant(8).install();
// New code may as well write title->leftAnchor() == icon->rightAnchor() + 8.
class UIViewLayout : public Object {
    Q_OBJECT
public:
    using Attribute = NSLayoutConstraint::Attribute;
    UIViewLayout(UIView* view, Attribute attribute) : view(view), attribute(attribute) {}

    // The view's own for the attribute; each view keeps one.
    static UIViewLayout& of(UIView* view, Attribute attribute);

    // The item serves only to name a view and an attribute; its own relation, constant and
    // priority are not looked at.
    UIViewLayout& equalTo(const UIViewLayout& item) { return relate(NSLayoutConstraint::Equal, &item); }
    // Equality is allowed too, here and in lessThan.
    UIViewLayout& greaterThan(const UIViewLayout& item) {
        return relate(NSLayoutConstraint::GreaterThanOrEqual, &item);
    }
    UIViewLayout& lessThan(const UIViewLayout& item) {
        return relate(NSLayoutConstraint::LessThanOrEqual, &item);
    }
    // To the constant alone.
    UIViewLayout& equalTo(std::nullptr_t) { return relate(NSLayoutConstraint::Equal, nullptr); }
    UIViewLayout& greaterThan(std::nullptr_t) {
        return relate(NSLayoutConstraint::GreaterThanOrEqual, nullptr);
    }
    UIViewLayout& lessThan(std::nullptr_t) { return relate(NSLayoutConstraint::LessThanOrEqual, nullptr); }
    UIViewLayout& mul(float multiplier);
    UIViewLayout& constant(float constant);
    UIViewLayout& priority(float priority);
    // Each call makes one more constraint from the present settings; those made before stay
    // active.
    UIViewLayout& install();

    const QList<Ref<NSLayoutConstraint>>& constraints() const { return installed; } // all, in order
    // The one to keep for changing or deactivating later. Null before the first install(); the
    // builder goes on owning it.
    NSLayoutConstraint* lastConstraint() const {
        return installed.isEmpty() ? nullptr : installed.last().get();
    }

private:
    UIViewLayout& relate(NSLayoutConstraint::Relation newRelation, const UIViewLayout* newItem);

    // Weak, because the view itself holds this builder as an attachment.
    const QPointer<UIView> view;
    const Attribute attribute;
    NSLayoutConstraint::Relation relation = NSLayoutConstraint::Equal;
    // Weak as well: relating to a view doesn't keep it alive. Null also when the relation is to
    // the constant alone.
    QPointer<UIView> itemView;
    Attribute itemAttribute = NSLayoutConstraint::NotAnAttribute;
    // These three are never reset, so a chain that needs other values has to say so.
    float multiplier_ = 1;
    float constant_ = 0;
    float priority_ = layoutPriorityRequired;
    // Grows with each install() and is not emptied by anything in this class.
    QList<Ref<NSLayoutConstraint>> installed;
};

inline UIViewLayout& layout_left(UIView* view) { return UIViewLayout::of(view, NSLayoutConstraint::Left); }
inline UIViewLayout& layout_right(UIView* view) { return UIViewLayout::of(view, NSLayoutConstraint::Right); }
inline UIViewLayout& layout_top(UIView* view) { return UIViewLayout::of(view, NSLayoutConstraint::Top); }
inline UIViewLayout& layout_bottom(UIView* view) {
    return UIViewLayout::of(view, NSLayoutConstraint::Bottom);
}
inline UIViewLayout& layout_leading(UIView* view) {
    return UIViewLayout::of(view, NSLayoutConstraint::Leading);
}
inline UIViewLayout& layout_trailing(UIView* view) {
    return UIViewLayout::of(view, NSLayoutConstraint::Trailing);
}
inline UIViewLayout& layout_width(UIView* view) { return UIViewLayout::of(view, NSLayoutConstraint::Width); }
inline UIViewLayout& layout_height(UIView* view) {
    return UIViewLayout::of(view, NSLayoutConstraint::Height);
}
inline UIViewLayout& layout_centerX(UIView* view) {
    return UIViewLayout::of(view, NSLayoutConstraint::CenterX);
}
inline UIViewLayout& layout_centerY(UIView* view) {
    return UIViewLayout::of(view, NSLayoutConstraint::CenterY);
}

// Pins a view to another one.
inline void matchFrameToView(UIView* view, UIView* other, const UIEdgeInsets& insets = {}) {
    view->pinEdges(other, insets);
}
void matchSizeToView(UIView* view, UIView* other, const QSizeF& offset = {0, 0});
void matchCenterToView(UIView* view, UIView* other, const QPointF& offset = {});
