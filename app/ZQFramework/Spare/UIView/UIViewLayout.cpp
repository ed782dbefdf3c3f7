/*
 * Builds layout constraints step by step. The first call of of() for a view and attribute makes a
 * builder and attaches it to the view, and later calls find the same one. The steps only store
 * values; install() turns them into an active constraint.
 */
#include "app/ZQFramework/Spare/UIView/UIViewLayout.h"

UIViewLayout& UIViewLayout::of(UIView* view, Attribute attribute) {
    // The attribute's number is part of the name, so each attribute of a view has its own builder.
    const QByteArray name = "layout_" + QByteArray::number(attribute);
    auto layout = view->attached(name).value<Ref<UIViewLayout>>();
    if (!layout) {
        layout = make<UIViewLayout>(view, attribute);
        view->attach(name, QVariant::fromValue(layout));
    }
    return *layout;
}

UIViewLayout& UIViewLayout::relate(NSLayoutConstraint::Relation newRelation, const UIViewLayout* newItem) {
    relation = newRelation;
    // The view and attribute are copied from the other builder, so what that one is told later
    // changes nothing here. Without one, NotAnAttribute leaves the constant to stand alone.
    itemView = newItem ? newItem->view : nullptr;
    itemAttribute = newItem ? newItem->attribute : NSLayoutConstraint::NotAnAttribute;
    return *this;
}

UIViewLayout& UIViewLayout::mul(float multiplier) {
    multiplier_ = multiplier;
    return *this;
}

UIViewLayout& UIViewLayout::constant(float constant) {
    constant_ = constant;
    return *this;
}

UIViewLayout& UIViewLayout::priority(float priority) {
    priority_ = priority;
    return *this;
}

UIViewLayout& UIViewLayout::install() {
    const auto constraint =
        make<NSLayoutConstraint>(view, attribute, relation, itemView, itemAttribute, multiplier_, constant_);
    // Set before activation, so the constraint never takes part with another priority.
    constraint->setPriority(priority_);
    installed.append(constraint);
    constraint->setActive(true);
    return *this;
}

// Added to the other's size: a width of 100 and an offset of -20 make 80.
void matchSizeToView(UIView* view, UIView* other, const QSizeF& offset) {
    NSLayoutConstraint::activate({view->widthAnchor() == other->widthAnchor() + offset.width(),
                                  view->heightAnchor() == other->heightAnchor() + offset.height()});
}

void matchCenterToView(UIView* view, UIView* other, const QPointF& offset) {
    NSLayoutConstraint::activate({view->centerXAnchor() == other->centerXAnchor() + offset.x(),
                                  view->centerYAnchor() == other->centerYAnchor() + offset.y()});
}

#include "moc_UIViewLayout.cpp"
