/*
 * Holds one relation between attributes of two views, or of one view and a constant, and ties it
 * to the view tree while it is active. Activation looks for the nearest view that contains both
 * items and hands the constraint to it; deactivation takes it back from there. Later changes of
 * constant or priority are passed to that holder. Conflicts are reported through one handler
 * shared by all constraints.
 */
#include "platform/ui/NSLayoutConstraint.h"

#include "platform/core/Log.h"
#include "platform/ui/UIView.h"

#include <QMetaEnum>

namespace {
// Returned by reference so that the handler can be replaced in place. Being a local static, it is
// ready at the first call, even during static initialisation.
NSLayoutConstraint::ConflictHandler& conflictHandler() {
    static NSLayoutConstraint::ConflictHandler handler = [](const NSLayoutConstraint& givenUp) {
        LogError("The layout contradicts itself; given up: %1", givenUp.description());
    };
    return handler;
}

// The nearest view that contains both.
UIView* nearestHolder(UIView* first, UIView* second) {
    // A constraint on one view alone, such as a fixed width, is held by that view itself.
    if (!second) return first;
    for (UIView* view = first; view; view = view->superview()) {
        if (second->isDescendantOf(view)) return view;
    }
    // The walk has passed the root: the two views share no tree.
    return nullptr;
}

QString nameOf(const UIView* view, NSLayoutConstraint::Attribute attribute) {
    const QString key = QMetaEnum::fromType<NSLayoutConstraint::Attribute>().valueToKey(attribute);
    const QString name = view->accessibilityIdentifier.isEmpty() ? view->metaObject()->className()
                                                                 : view->accessibilityIdentifier;
    // The key's first letter is lowered, so CenterX reads "centerX", after the identifier or else
    // the class name.
    return name + '.' + key.at(0).toLower() + key.mid(1);
}
}

// Without a second item its attribute is dropped too. hasSecondItem() relies on this: it asks the
// attribute, because the QPointer also turns null when a view is destroyed.
NSLayoutConstraint::NSLayoutConstraint(UIView* firstItem, Attribute firstAttribute, Relation relation,
                                       UIView* secondItem, Attribute secondAttribute, qreal multiplier,
                                       qreal constant)
    : firstItem_(firstItem),
      secondItem_(secondItem),
      firstAttribute_(firstAttribute),
      secondAttribute_(secondItem ? secondAttribute : NotAnAttribute),
      relation_(relation),
      multiplier_(multiplier),
      constant_(constant) {}

NSLayoutConstraint::~NSLayoutConstraint() = default;

UIView* NSLayoutConstraint::firstItem() const { return firstItem_; }
UIView* NSLayoutConstraint::secondItem() const { return secondItem_; }
UIView* NSLayoutConstraint::holder() const { return holder_; }

void NSLayoutConstraint::changed() {
    // An inactive constraint has no layout to disturb.
    if (holder_) holder_->layoutInputsChanged(UIView::NewValues);
}

void NSLayoutConstraint::setConstant(qreal constant) {
    // The new value is stored first and compared with the old one, so setting an equal value
    // causes no new layout.
    if (std::exchange(constant_, constant) != constant) changed();
}

void NSLayoutConstraint::setPriority(UILayoutPriority priority) {
    if (std::exchange(priority_, priority) != priority) changed();
}

// Returns the constraint itself, so a priority can be set inside the list given to activate().
Ref<NSLayoutConstraint> NSLayoutConstraint::withPriority(UILayoutPriority priority) {
    setPriority(priority);
    return this;
}

void NSLayoutConstraint::setActive(bool active) {
    // Past this line a request to deactivate implies that holder_ is set.
    if (active == isActive()) return;
    if (!active) {
        holder_->removeConstraint(this);
        return;
    }
    // A first item that was destroyed leads to the same refusal as views of separate trees; the
    // constraint stays inactive.
    UIView* holder = firstItem_ ? nearestHolder(firstItem_, secondItem_) : nullptr;
    if (!holder) {
        LogError("Views of different trees cannot be laid out together: %1", description());
        return;
    }
    // The exception is a view tied to another item while holding the constraint itself. With
    // label.left = parent.left the label is handed to the solver; with parent.bottom =
    // label.bottom the parent keeps its setting. A lone width still switches its view.
    if (holder != firstItem_ || !secondItem_) firstItem_->setTranslatesAutoresizingMaskIntoConstraints(false);
    holder->addConstraint(this);
}

void NSLayoutConstraint::activate(std::initializer_list<Ref<NSLayoutConstraint>> constraints) {
    for (const auto& constraint : constraints)
        constraint->setActive(true);
}

QString NSLayoutConstraint::description() const {
    if (!firstItem_) return "a constraint of a view that has gone";
    // Relations run from -1 to 1, hence the index shifted by one.
    static const char* const signs[] = {" <= ", " = ", " >= "};
    QString text = nameOf(firstItem_, firstAttribute_) + signs[relation_ + 1];
    if (!secondItem_) return text + QString::number(constant_);
    // A factor of 1 and a constant of 0 are left out, and a minus becomes the operator: "a.width =
    // 0.5 * b.width - 8".
    if (multiplier_ != 1) text += QString::number(multiplier_) + " * ";
    text += nameOf(secondItem_, secondAttribute_);
    if (constant_ != 0) text += (constant_ < 0 ? " - " : " + ") + QString::number(std::abs(constant_));
    return text;
}

NSLayoutConstraint::ConflictHandler NSLayoutConstraint::setConflictHandler(ConflictHandler handler) {
    // Hands back the former handler so that a caller can restore it.
    return std::exchange(conflictHandler(), std::move(handler));
}

void NSLayoutConstraint::reportConflict(const NSLayoutConstraint& givenUp) {
    // An empty handler silences the reports.
    if (conflictHandler()) conflictHandler()(givenUp);
}

#include "moc_NSLayoutConstraint.cpp"
