/*
 * Gives views their frames in two ways: by sharing out a parent's change of size according to the
 * autoresizing mask, or by constraints that a layout system solves. Changes to constraints leave
 * marks on views and tell the systems up the tree. layoutIfNeeded takes these up in a fixed order:
 * pending constraint updates, the solver, then layoutTree from the top down. placedByConstraints
 * decides which way holds for a view, and layoutRoot finds whose system has the answer.
 */
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/constraints/LayoutSystem.h"

namespace {
void (*layoutHook)(UIView&) = nullptr;

// Shares the change of a length among its flexible parts, the larger more. Answers the new start and length.
std::pair<qreal, qreal> resized(qreal start, qreal length, qreal whole, qreal newWhole, bool startFlexes,
                                bool lengthFlexes, bool endFlexes) {
    // With start 10, length 80, whole 100 and new whole 200, all flexible, the parts are 10, 80
    // and 10, so the answer is start 20 and length 160. With only the length flexible, it takes
    // the full change and becomes 180.
    const qreal parts[3] = {startFlexes ? start : 0, lengthFlexes ? length : 0,
                            endFlexes ? whole - start - length : 0};
    const int flexible = startFlexes + lengthFlexes + endFlexes;
    if (flexible == 0) return {start, length};
    const qreal total = parts[0] + parts[1] + parts[2], change = newWhole - whole;
    const auto share = [&](int part, bool flexes) {
        if (!flexes) return 0.0;
        // Parts that add up to nothing give no proportion to go by, so they share evenly; this
        // also keeps zero out of the division.
        return total > 0 ? change * parts[part] / total : change / flexible;
    };
    return {start + share(0, startFlexes), length + share(1, lengthFlexes)};
}
}

void UIView::setLayoutHook(void (*hook)(UIView&)) { layoutHook = hook; }

void UIView::resizeSubviews(const QSizeF& oldSize) {
    for (const Ref<UIView>& view : QList(subviews_)) {
        // The solver owns the frames of views placed by constraints, and an empty mask leaves a
        // frame alone.
        if (view->placedByConstraints || !view->autoresizing) continue;
        const auto flexes = [&view](AutoresizingPart part) { return view->autoresizing.testFlag(part); };
        const QRectF old = view->frame();
        const auto [x, width] =
            resized(old.x(), old.width(), oldSize.width(), this->width(), flexes(FlexibleLeftMargin),
                    flexes(FlexibleWidth), flexes(FlexibleRightMargin));
        const auto [y, height] =
            resized(old.y(), old.height(), oldSize.height(), this->height(), flexes(FlexibleTopMargin),
                    flexes(FlexibleHeight), flexes(FlexibleBottomMargin));
        view->setFrame({x, y, width, height});
    }
}

// Only marks the view and asks for a frame if it is in a window; the layout itself comes later.
void UIView::setNeedsLayout() {
    needsLayout = true;
    if (window_) UIScreen::mainScreen().needsFrame();
}

void UIView::layoutIfNeeded() {
    updateConstraintsBelow();
    // The solver first says who has to move.
    UIView* root = layoutRoot();
    if (root->layoutSystem) root->layoutSystem->update();
    // Begins at the highest of an unbroken line of marked parents, because their layout can still
    // change this view's frame.
    UIView* top = this;
    while (top->superview_ && top->superview_->needsLayout)
        top = top->superview_;
    // Layout can mark views again, so passes go on until one finds no mark; the limit ends a tree
    // that keeps marking itself.
    for (int pass = 0; pass < 10 && top->layoutTree(); ++pass) {
    }
}

// Lays out from here down; answers whether anything had to be.
bool UIView::layoutTree() {
    bool didLayout = needsLayout;
    if (needsLayout) {
        // Cleared before the work, so that a mark set during layoutSubviews survives for the next
        // pass.
        needsLayout = false;
        if (controller_) controller_->viewWillLayoutSubviews();
        layoutSubviews();
        if (controller_) controller_->viewDidLayoutSubviews();
    }
    // Copied after the view's own layout, so that subviews just added by it are visited too.
    for (const QList<Ref<UIView>> views = subviews_; const Ref<UIView>& view : views)
        didLayout |= view->layoutTree();
    return didLayout;
}

void UIView::layoutSubviews() {
    if (layoutHook) layoutHook(*this);
    const auto isPlaced = [](const Ref<UIView>& view) { return view->placedByConstraints; };
    UIView* root = layoutRoot();
    if (root->layoutSystem) root->layoutSystem->update();
    if (std::none_of(subviews_.begin(), subviews_.end(), isPlaced)) return;

    // The system is made when the first constrained subview needs it, and updated before it is
    // asked for frames.
    if (!root->layoutSystem) {
        root->layoutSystem = std::make_unique<LayoutSystem>(*root, LayoutSystem::Placing);
        root->layoutSystem->update();
    }
    for (const Ref<UIView>& view : QList(subviews_)) {
        if (isPlaced(view) && view->superview_ == this) view->place(root->layoutSystem->frameOf(view.get()));
    }
}

// Where the view lies when its transform is left aside.
QPointF UIView::untransformedOrigin() const {
    const QPointF anchor = layer_->anchorPoint();
    return center() - QPointF(anchor.x() * width(), anchor.y() * height());
}

void UIView::place(const QRectF& frame) {
    const QRectF boundsBefore = bounds();
    const QPointF centerBefore = center(), anchor = layer_->anchorPoint();
    // Bounds and position are set instead of the frame, which leaves the transform out and keeps
    // the bounds' origin. A frame at (10, 20) of 100 by 50 with its anchor at (0.5, 0.5) gives the
    // position (60, 45).
    layer_->setBounds({boundsBefore.topLeft(), frame.size()});
    layer_->setPosition(frame.topLeft() + QPointF(anchor.x() * frame.width(), anchor.y() * frame.height()));
    placeChanged(boundsBefore, centerBefore);
}

QSizeF UIView::sizeThatFits(const QSizeF&) const { return size(); }

void UIView::sizeToFit() { setSize(sizeThatFits(size())); }

// Constraints

// The view whose system places this one's subviews: the nearest that has its frame from elsewhere.
UIView* UIView::layoutRoot() {
    UIView* view = this;
    while (view->superview_ && (view->placedByConstraints || view->joinsOuterLayout))
        view = view->superview_;
    return view;
}

void UIView::layoutInputsChanged(LayoutChange change) {
    // Every ancestor may have this view in its systems, for placing or for measuring, so all of
    // them are told.
    for (UIView* view = this; view; view = view->superview_) {
        for (LayoutSystem* system : {view->layoutSystem.get(), view->fittingSystem.get()}) {
            if (!system) continue;
            if (change == NewStructure)
                system->structureChanged();
            else
                system->valuesChanged();
        }
    }
    layoutRoot()->setNeedsLayout();
}

void UIView::tellLayoutOfFrame() {
    if (layoutSystem) layoutSystem->frameChanged(this);
    // The frame of a constrained view is a result of the solver, not an input to the system around
    // it.
    if (placedByConstraints || !superview_) return;
    UIView* root = superview_->layoutRoot();
    if (!root->layoutSystem) return;
    root->layoutSystem->frameChanged(this);
    if (root->layoutSystem->isStale()) root->setNeedsLayout();
}

void UIView::addConstraint(const Ref<NSLayoutConstraint>& constraint) {
    // Holds its own reference, since the argument may be the very entry that removeConstraint
    // takes out of the old holder's list.
    const Ref<NSLayoutConstraint> added = constraint;
    if (added->holder_) added->holder_->removeConstraint(added.get());
    added->holder_ = this;
    constraints_.append(added);
    // A constraint that reaches through a view with a frame of its own joins the two systems.
    for (UIView* item : {added->firstItem(), added->secondItem()}) {
        if (!item || item == this) continue;
        // If this view holds a constraint on a grandchild, the child between them is marked, and
        // layoutRoot then climbs past it, so one system sees both ends.
        for (UIView* view = item->superview_; view && view != this; view = view->superview_)
            if (!view->placedByConstraints) view->joinsOuterLayout = true;
    }
    layoutInputsChanged(NewStructure);
}

void UIView::removeConstraint(NSLayoutConstraint* constraint) {
    if (!constraint || constraint->holder_ != this) return;
    const Ref<NSLayoutConstraint> removed = constraint;
    constraints_.removeOne(removed);
    removed->holder_ = nullptr;
    layoutInputsChanged(NewStructure);
}

void UIView::setTranslatesAutoresizingMaskIntoConstraints(bool translates) {
    // The two flags are opposites: when they differ, the wanted state is already there.
    if (placedByConstraints != translates) return;
    // Told before and after the switch, because layoutRoot depends on the flag: first the old root
    // is marked, then the new one.
    layoutInputsChanged(NewStructure);
    placedByConstraints = !translates;
    layoutInputsChanged(NewStructure);
}

void UIView::pinEdges(UIView* view, const UIEdgeInsets& insets) {
    // This view goes inside the other: with insets of 10 and the other from 0 to 100, it spans 10
    // to 90.
    NSLayoutConstraint::activate({leftAnchor() == view->leftAnchor() + insets.left(),
                                  rightAnchor() == view->rightAnchor() - insets.right(),
                                  topAnchor() == view->topAnchor() + insets.top(),
                                  bottomAnchor() == view->bottomAnchor() - insets.bottom()});
}

void UIView::setNeedsUpdateConstraints() {
    needsUpdateConstraints = true;
    setNeedsLayout();
}

void UIView::updateConstraintsBelow() {
    for (const QList<Ref<UIView>> views = subviews_; const Ref<UIView>& view : views)
        view->updateConstraintsBelow();
    // Subviews come first, and the mark is cleared before the call, so a request made during
    // updateConstraints is kept for the next time.
    if (std::exchange(needsUpdateConstraints, false)) updateConstraints();
}

qreal UIView::wrappedHeight(qreal) const { return noIntrinsicMetric; }

void UIView::invalidateIntrinsicContentSize() {
    for (UIView* view = this; view; view = view->superview_) {
        if (view->fittingSystem) view->fittingSystem->contentChanged(this);
        if (view->layoutSystem) view->layoutSystem->contentChanged(this);
    }
    if (placedByConstraints) layoutRoot()->setNeedsLayout();
}

void UIView::setContentPriority(float& member, float priority) {
    // An unchanged priority costs no new solving; a changed one alters values but not the
    // structure.
    if (std::exchange(member, priority) == priority) return;
    layoutInputsChanged(NewValues);
}

QSizeF UIView::systemLayoutSizeFitting(const QSizeF& target, UILayoutPriority horizontal,
                                       UILayoutPriority vertical) {
    updateConstraintsBelow();
    // Measuring has a system of its own, kept for later calls, apart from the one that places
    // subviews.
    if (!fittingSystem) fittingSystem = std::make_unique<LayoutSystem>(*this, LayoutSystem::Fitting);
    return fittingSystem->fittingSize(target, horizontal, vertical);
}
