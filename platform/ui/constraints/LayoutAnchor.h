/*
 * Turns comparisons between edges and sizes of views into constraint objects. An anchor names a
 * view and one attribute, arithmetic makes it a term with a factor and a constant, and a
 * comparison hands both sides to constraint(). The result is only created here; activating it is a
 * separate step.
 */
#pragma once

#include "platform/ui/NSLayoutConstraint.h"

// Constraints written as they are meant:
//     NSLayoutConstraint::activate({
//         title->topAnchor() == icon->bottomAnchor() + 8,
//         title->widthAnchor() <= row->widthAnchor() * 0.5,
//         (title->heightAnchor() >= 20)->withPriority(750),
//     });
struct LayoutAnchor {
    // A plain pointer that does not keep the view alive.
    UIView* view = nullptr;
    NSLayoutConstraint::Attribute attribute = NSLayoutConstraint::NotAnAttribute;
};

struct LayoutTerm {
    LayoutTerm(const LayoutAnchor& anchor) : anchor(anchor) {}
    // A bare number leaves the anchor without a view, so heightAnchor() >= 20 becomes a constraint
    // with no second item.
    LayoutTerm(qreal constant) : constant(constant) {}

    LayoutAnchor anchor;
    qreal multiplier = 1;
    qreal constant = 0;
};

// Takes an anchor and not a term, so the factor has to come before any constant: anchor * 0.5 + 8
// is accepted, (anchor + 8) * 0.5 is not.
inline LayoutTerm operator*(const LayoutAnchor& anchor, qreal multiplier) {
    LayoutTerm term(anchor);
    term.multiplier = multiplier;
    return term;
}
inline LayoutTerm operator+(LayoutTerm term, qreal constant) {
    // Constants add up, so + 8 - 3 ends as 5.
    term.constant += constant;
    return term;
}
inline LayoutTerm operator-(LayoutTerm term, qreal constant) { return std::move(term) + -constant; }

inline Ref<NSLayoutConstraint> constraint(const LayoutAnchor& first, NSLayoutConstraint::Relation relation,
                                          const LayoutTerm& second) {
    return make<NSLayoutConstraint>(first.view, first.attribute, relation, second.anchor.view,
                                    second.anchor.attribute, second.multiplier, second.constant);
}
inline Ref<NSLayoutConstraint> operator==(const LayoutAnchor& first, const LayoutTerm& second) {
    return constraint(first, NSLayoutConstraint::Equal, second);
}
inline Ref<NSLayoutConstraint> operator==(const LayoutAnchor& first, const LayoutAnchor& second) {
    return first == LayoutTerm(second); // without this, newer compilers find the two sides ambiguous
}
inline Ref<NSLayoutConstraint> operator<=(const LayoutAnchor& first, const LayoutTerm& second) {
    return constraint(first, NSLayoutConstraint::LessThanOrEqual, second);
}
inline Ref<NSLayoutConstraint> operator>=(const LayoutAnchor& first, const LayoutTerm& second) {
    return constraint(first, NSLayoutConstraint::GreaterThanOrEqual, second);
}
