/*
 * Turns the constraints in a tree of views into wishes for a simplex solver and reads sizes and
 * frames back. Notices only mark things as stale; update() and fittingSize() then call solve(),
 * which gathers the constraints, adds those the solver lacks, wishes for content sizes and solves.
 * Items hold a view's variables and each constraint its wish, both kept between runs, so that
 * often only constants change. A round number marks what the present tree uses, and the rest is
 * dropped. When solving fails, the solver is filled again from the tree.
 */
#include "platform/ui/constraints/LayoutSystem.h"

#include "platform/ui/UIView.h"

#include <cmath>

namespace {
// A root gives way before its content does; the content that does not fit is then reported.
constexpr float rootPriority = 999.5;
// The order of these numbers decides who yields: first the root's size, then this, then given-up
// constraints, all below the 1000 of a required one.
constexpr float notNegativePriority = 999.6;
constexpr float givenUpPriority = 999.9; // still kept wherever the others allow it
constexpr int mostSymbols = 20000;       // of which the larger part belongs to wishes long gone

// Positions fall on half points: 10.3 becomes 10.5.
double onPixel(double value) { return std::round(value * 2) / 2; }
// Rounds up so that content is not cut, but lets tiny solver errors pass: 10.001 stays 10, while
// 10.1 becomes 10.5.
double upToPixel(double value) { return std::ceil(value * 2 - 0.01) / 2; }

Simplex::Relation relationOf(const NSLayoutConstraint& constraint) {
    switch (constraint.relation()) {
    case NSLayoutConstraint::LessThanOrEqual:
        return Simplex::LessOrEqual;
    case NSLayoutConstraint::GreaterThanOrEqual:
        return Simplex::GreaterOrEqual;
    default:
        return Simplex::Equal;
    }
}

// Climbs from the first view until one also holds the second. Views in separate trees give null,
// and keep() then leaves the constraint out.
UIView* commonAncestor(UIView* first, UIView* second) {
    for (UIView* view = first; view; view = view->superview()) {
        if (second->isDescendantOf(view)) return view;
    }
    return nullptr;
}
}

void LayoutSystem::contentChanged(UIView* view) {
    auto item = items.find(view);
    // A view without an item has no part in the solution, so its content cannot change it.
    if (item == items.end()) return;
    item->second.staleContent = true;
    staleValues = true;
}

void LayoutSystem::frameChanged(UIView* view) {
    if (view == &root || items.count(view)) staleValues = true;
}

void LayoutSystem::update() {
    // isSolving keeps a call that comes in the middle of solve() from starting a second one.
    if (!staleValues || isSolving) return;
    solve();
    for (auto& [view, item] : items) {
        if (item.measuresContent)
            view->setMeasuredContentSize(
                {solver->value(item.content.width), solver->value(item.content.height)});
        if (!item.isPlaced || view == &root) continue;
        const QRectF frame = frameOf(view);
        // The rounded frame is compared with the present one, so a view that stays where it is
        // causes no new layout.
        if (frame.size() != view->size() || frame.topLeft() != view->untransformedOrigin())
            view->superview()->setNeedsLayout();
    }
    reportTightRoot();
}

QSizeF LayoutSystem::fittingSize(const QSizeF& size, UILayoutPriority horizontal, UILayoutPriority vertical) {
    // wish() changes only the constant of a wish that exists. For new priorities the root's width
    // and height wishes are dropped, and sizeRoot() adds them again.
    if (solver && (horizontal != targetPriorities[0] || vertical != targetPriorities[1])) {
        drop(itemOf(&root).frame[2]);
        drop(itemOf(&root).frame[3]);
        staleValues = true;
    }
    if (size != target) staleValues = true;
    target = size;
    targetPriorities[0] = horizontal;
    targetPriorities[1] = vertical;
    if (staleValues) solve();
    const Size variables = itemOf(&root).size;
    return {std::max(0.0, upToPixel(solver->value(variables.width))),
            std::max(0.0, upToPixel(solver->value(variables.height)))};
}

void LayoutSystem::solve() {
    isSolving = true;
    // Wishes that are gone still leave symbols behind, so a solver grown too large is replaced.
    // The same happens when the structure changes after a constraint was given up, which gives
    // that constraint another chance.
    if (!solver || solver->size() > mostSymbols || (anyGivenUp && staleStructure)) {
        for (auto& [constraint, kept] : constraints)
            kept.isGivenUp = false;
        anyGivenUp = false;
        startAgain();
    }
    // A refused constraint is given up before the next attempt, so the number of constraints
    // bounds how many attempts can be needed.
    for (size_t attempt = 0; !trySolving() && attempt <= constraints.size() + 2; ++attempt)
        startAgain();
    // Texts learn their width first and then ask for the height of their lines.
    for (int pass = 0; pass < 4 && (wrapContent() || raiseNegativeSizes()); ++pass) {
        if (!solver->solve()) break;
    }
    staleValues = false;
    isSolving = false;
}

void LayoutSystem::startAgain() {
    solver = std::make_unique<Simplex>();
    items.clear();
    // The wishes belong to the solver just replaced, so they are forgotten and not removed from
    // the new one.
    for (auto& [constraint, kept] : constraints)
        kept.wish = Simplex::none;
    staleStructure = true;
}

bool LayoutSystem::trySolving() {
    if (staleStructure) {
        ++round;
        inOrder.clear();
        // gather() marks only the views below the root, so the root is marked here or it would be
        // dropped as unseen.
        itemOf(&root).seen = round;
        gather(root);
        dropUnseenConstraints();
    }
    sizeRoot();
    // What stays takes its new constants before anything new has to agree with it.
    for (Kept* kept : inOrder)
        refresh(*kept);
    for (Kept* kept : inOrder) {
        // Only constraints without a wish are added. The first one the solver refuses ends this
        // attempt, and it returns with a lower priority.
        if (kept->wish != Simplex::none || keep(*kept)) continue;
        giveUp(*kept);
        return false;
    }
    // This has to wait until refresh() and keep() have marked the items that constraints use, or
    // those would be dropped as well.
    if (staleStructure) dropUnseenItems();
    staleStructure = false;
    for (auto& [view, item] : items) {
        // A view placed by constraints follows its content size. One that constraints merely
        // mention is held at the frame it has, and the root was already dealt with by sizeRoot().
        if (item.isPlaced)
            wishForContent(item);
        else if (view != &root)
            keepFrame(item);
    }
    if (solver->solve()) return true;

    // New constants contradict each other; which of them shows when the system is filled again.
    for (Kept* kept : inOrder)
        kept->isGivenUp = false;
    return false;
}

void LayoutSystem::gather(UIView& view) {
    for (const Ref<NSLayoutConstraint>& constraint : view.constraints_) {
        // A constraint whose first view is gone is not marked, and so dropUnseenConstraints()
        // removes it.
        if (!constraint->firstItem()) continue;
        Kept& kept = constraints[constraint.get()];
        kept.constraint = constraint;
        kept.seen = round;
        // A view's constraints come before those of its children, and this is the order in which
        // new ones are added and, on conflict, given up.
        inOrder.push_back(&kept);
    }
    for (const Ref<UIView>& child : view.subviews_) {
        if (child->placedByConstraints) itemOf(child.get()).seen = round;
        // Other children keep their subtrees to themselves, and the constraints in there are not
        // part of this system.
        if (child->placedByConstraints || child->joinsOuterLayout) gather(*child);
    }
}

void LayoutSystem::dropUnseenConstraints() {
    for (auto entry = constraints.begin(); entry != constraints.end();) {
        if (entry->second.seen == round) {
            ++entry;
            continue;
        }
        // The wish has to leave the solver before its entry goes; afterwards nothing could find
        // it. The pointers in inOrder are all of this round, so none of them is erased.
        drop(entry->second.wish);
        entry = constraints.erase(entry);
    }
}

void LayoutSystem::dropUnseenItems() {
    for (auto entry = items.begin(); entry != items.end();) {
        if (entry->second.seen == round) {
            ++entry;
            continue;
        }
        dropWishes(entry->second);
        entry = items.erase(entry);
    }
}

void LayoutSystem::dropWishes(Item& item) {
    for (Simplex::Wish& wish : item.frame)
        drop(wish);
    for (int axis : {0, 1}) {
        drop(item.atLeast[axis]);
        drop(item.atMost[axis]);
        drop(item.notNegative[axis]);
    }
}

LayoutSystem::Item& LayoutSystem::itemOf(UIView* view) {
    Item& item = items[view];
    const bool isPlaced = view != &root && view->placedByConstraints;
    const bool isNew = item.view != view; // another view may have lived at this address
    if (!isNew && item.isPlaced == isPlaced) return item;

    // A view that changes between placed by constraints and by frame keeps its variables but loses
    // its wishes, since the two kinds wish for different things.
    dropWishes(item);
    if (isNew) {
        item = {};
        item.view = view;
        item.size = {solver->addVariable(), solver->addVariable()};
        // The root has no position, as the others are counted from its corner.
        if (view != &root) {
            item.x = solver->addVariable();
            item.y = solver->addVariable();
        }
        // Such a view has a second size for its content, which may then be larger than the view
        // itself.
        if (view->edgesMeasureContent()) item.content = {solver->addVariable(), solver->addVariable()};
    }
    item.isPlaced = isPlaced;
    item.staleContent = true;
    return item;
}

// When placing, the root wishes for its real size. When fitting, it wishes for the target with the
// caller's priorities, so a low one lets the content decide.
void LayoutSystem::sizeRoot() {
    Item& item = itemOf(&root);
    const bool fits = purpose == Fitting;
    const QSizeF size = fits ? target : root.size();
    const float horizontal = fits ? std::min(targetPriorities[0], rootPriority) : rootPriority;
    const float vertical = fits ? std::min(targetPriorities[1], rootPriority) : rootPriority;
    wish(item.frame[2], item.size.width, Simplex::Equal, size.width(), horizontal);
    wish(item.frame[3], item.size.height, Simplex::Equal, size.height(), vertical);
    // trySolving() passes over the root when it wishes for content, so a fitting root does it
    // here.
    if (fits) wishForContent(item);
}

void LayoutSystem::keepFrame(Item& item) {
    const QPointF origin = item.view->untransformedOrigin();
    const QSizeF size = item.view->size();
    wish(item.frame[0], item.x, Simplex::Equal, origin.x(), notNegativePriority);
    wish(item.frame[1], item.y, Simplex::Equal, origin.y(), notNegativePriority);
    wish(item.frame[2], item.size.width, Simplex::Equal, size.width(), notNegativePriority);
    wish(item.frame[3], item.size.height, Simplex::Equal, size.height(), notNegativePriority);
}

void LayoutSystem::refresh(Kept& kept) {
    if (kept.wish == Simplex::none) return;
    const NSLayoutConstraint& constraint = *kept.constraint;
    const bool isWhole = constraint.firstItem() && (constraint.secondItem() || !constraint.hasSecondItem());
    // A priority cannot be changed in place. The wish is dropped, and keep() adds it again with
    // the new one.
    if (!isWhole || kept.priority != priorityOf(kept)) {
        drop(kept.wish);
        return;
    }
    // The solver compares a sum with 0, so the constant changes sides: top == bottom + 8 is held
    // as top - bottom - 8 = 0.
    solver->setConstant(kept.wish, -constraint.constant());
    // addAttribute() marks items only for constraints that are added, so those that stay mark
    // theirs here.
    if (!staleStructure) return;
    for (UIView* view : {constraint.firstItem(), constraint.secondItem()}) {
        if (view) itemOf(view).seen = round;
    }
}

// False means that the solver refused the constraint. One that lacks a view or a common ancestor
// adds nothing and counts as kept.
bool LayoutSystem::keep(Kept& kept) {
    const NSLayoutConstraint& constraint = *kept.constraint;
    UIView* first = constraint.firstItem();
    UIView* second = constraint.secondItem();
    if (!first || (!second && constraint.hasSecondItem())) return true;
    UIView* common = second ? commonAncestor(first, second) : first->superview();
    if (second && !common) return true;

    Terms terms;
    addAttribute(terms, first, constraint.firstAttribute(), common, 1);
    if (second) addAttribute(terms, second, constraint.secondAttribute(), common, -constraint.multiplier());
    kept.priority = priorityOf(kept);
    kept.wish = solver->add(terms, -constraint.constant(), relationOf(constraint), kept.priority);
    return kept.wish != Simplex::none;
}

float LayoutSystem::priorityOf(const Kept& kept) {
    return kept.isGivenUp ? givenUpPriority : kept.constraint->priority();
}

void LayoutSystem::giveUp(Kept& kept) {
    kept.isGivenUp = true;
    anyGivenUp = true;
    // Reported once for as long as the entry lives, although filling the solver again may give it
    // up repeatedly.
    if (std::exchange(kept.isReported, true)) return;
    NSLayoutConstraint::reportConflict(*kept.constraint);
}

// Positions are counted from the common ancestor's own corner.
void LayoutSystem::addAttribute(Terms& terms, UIView* view, NSLayoutConstraint::Attribute attribute,
                                UIView* common, double factor) {
    // Seen from inside, the edges of such a view are those of its content, so a child's right edge
    // tied to them sets the content's width.
    const bool measuresContent = view == common && view->edgesMeasureContent();
    Item& item = itemOf(view);
    item.seen = round;
    if (measuresContent) item.measuresContent = true;
    const Size edges = measuresContent ? item.content : item.size;
    const auto addOrigin = [&](int Item::*coordinate) {
        // Each position is relative to the superview, so those on the way up are added: for a view
        // inside a box inside the common ancestor, the view's x plus the box's x. The common
        // ancestor itself adds nothing.
        for (UIView* ancestor = view; ancestor && ancestor != common && ancestor != &root;
             ancestor = ancestor->superview()) {
            Item& around = itemOf(ancestor);
            around.seen = round;
            terms.push_back({around.*coordinate, factor});
        }
    };

    switch (attribute) {
    case NSLayoutConstraint::Left:
    case NSLayoutConstraint::Leading:
        addOrigin(&Item::x);
        break;
    case NSLayoutConstraint::Right:
    case NSLayoutConstraint::Trailing:
        addOrigin(&Item::x);
        terms.push_back({edges.width, factor});
        break;
    case NSLayoutConstraint::CenterX:
        addOrigin(&Item::x);
        // A centre is the origin plus half the width, hence half the factor.
        terms.push_back({edges.width, factor / 2});
        break;
    case NSLayoutConstraint::Top:
        addOrigin(&Item::y);
        break;
    case NSLayoutConstraint::Bottom:
        addOrigin(&Item::y);
        terms.push_back({edges.height, factor});
        break;
    case NSLayoutConstraint::CenterY:
        addOrigin(&Item::y);
        terms.push_back({edges.height, factor / 2});
        break;
    case NSLayoutConstraint::Width:
        // Width and height mean the view's own size, even where its edges stand for the content.
        terms.push_back({item.size.width, factor});
        break;
    case NSLayoutConstraint::Height:
        terms.push_back({item.size.height, factor});
        break;
    case NSLayoutConstraint::NotAnAttribute:
        break;
    }
}

void LayoutSystem::measureContent(Item& item) {
    item.staleContent = false;
    const QSizeF natural = item.view->intrinsicContentSize();
    item.natural[0] = natural.width();
    item.natural[1] = natural.height();
    // Until a width has been solved there is none to wrap at, and the natural height stands.
    if (item.wrappedAt < 0) return;
    const qreal wrapped = item.view->wrappedHeight(item.wrappedAt); // the width has most likely stayed
    if (wrapped >= 0) item.natural[1] = wrapped;
}

void LayoutSystem::wishForContent(Item& item) {
    if (item.staleContent) measureContent(item);
    const int variables[2] = {item.size.width, item.size.height};
    for (int axis : {0, 1}) {
        // A negative natural size means that the view has no wish of its own on this axis.
        if (item.natural[axis] < 0) {
            drop(item.atLeast[axis]);
            drop(item.atMost[axis]);
            continue;
        }
        const float compression = item.view->compression[axis], hugging = item.view->hugging[axis];
        // The first two places keep the compression priorities and the last two the hugging ones.
        // A changed priority drops the wish, so that the next call adds it afresh.
        if (std::exchange(item.priorities[axis], compression) != compression) drop(item.atLeast[axis]);
        if (std::exchange(item.priorities[axis + 2], hugging) != hugging) drop(item.atMost[axis]);
        // Compression keeps the view from being smaller than its content and hugging from being
        // larger. Both stay below required, so content never contradicts a required constraint.
        wish(item.atLeast[axis], variables[axis], Simplex::GreaterOrEqual, item.natural[axis],
             std::min(compression, givenUpPriority));
        wish(item.atMost[axis], variables[axis], Simplex::LessOrEqual, item.natural[axis],
             std::min(hugging, givenUpPriority));
    }
}

bool LayoutSystem::wrapContent() {
    bool changed = false;
    for (auto& [view, item] : items) {
        if (item.natural[1] < 0) continue;
        const qreal width = std::max(0.0, solver->value(item.size.width));
        // The height for this width is already known, which is also what brings the passes in
        // solve() to rest.
        if (width == item.wrappedAt) continue;
        const qreal height = view->wrappedHeight(width);
        if (height < 0) continue;
        item.wrappedAt = width;
        if (height == item.natural[1]) continue;
        item.natural[1] = height;
        // A text 300 wide and 20 high that is given only 150 may answer 40; the new height goes to
        // the solver, and solve() runs another pass.
        wishForContent(item);
        changed = true;
    }
    return changed;
}

// Few layouts come out with a size below 0, so only they pay for a wish against it.
bool LayoutSystem::raiseNegativeSizes() {
    // In a root without room, sizes below 0 are no surprise and not worth extra wishes.
    if (purpose == Placing && root.size().isEmpty()) return false;
    bool changed = false;
    for (auto& [view, item] : items) {
        const int variables[2] = {item.size.width, item.size.height};
        for (int axis : {0, 1}) {
            if (!item.isPlaced || item.notNegative[axis] != Simplex::none) continue;
            // The tolerance keeps rounding errors just below 0 from adding a wish.
            if (solver->value(variables[axis]) > -0.01) continue;
            wish(item.notNegative[axis], variables[axis], Simplex::GreaterOrEqual, 0, notNegativePriority);
            changed = true;
        }
    }
    return changed;
}

void LayoutSystem::wish(Simplex::Wish& wish, int variable, Simplex::Relation relation, double value,
                        float priority) {
    // An existing wish takes only the new value; relation and priority stay as first given. To
    // change those, drop() it first.
    if (wish == Simplex::none)
        wish = solver->add({{variable, 1}}, -value, relation, priority);
    else
        solver->setConstant(wish, -value);
}

void LayoutSystem::drop(Simplex::Wish& wish) {
    if (wish != Simplex::none) solver->remove(wish);
    // Cleared even if there was nothing to remove, so dropping twice does no harm and wish() knows
    // to add a new one.
    wish = Simplex::none;
}

QRectF LayoutSystem::frameOf(UIView* view) {
    const Item& item = itemOf(view);
    const double x = solver->value(item.x), y = solver->value(item.y);
    const double left = onPixel(x), top = onPixel(y);
    // Edges are rounded, not sizes, so that neighbours meet: x 10.3 and width 20.3 give 10.5 to
    // 30.5, and a view starting at 30.6 also lands on 30.5.
    return {left, top, std::max(0.0, onPixel(x + solver->value(item.size.width)) - left),
            std::max(0.0, onPixel(y + solver->value(item.size.height)) - top)};
}

// Says once that the content needs more room than the root has.
void LayoutSystem::reportTightRoot() {
    if (purpose == Fitting || root.size().isEmpty()) return;
    const Size variables = itemOf(&root).size;
    const QSizeF needed(solver->value(variables.width), solver->value(variables.height));
    // The root's size wish gives way to its content, so a solved size more than a point off shows
    // that the two disagree.
    const bool isNarrow = std::abs(needed.width() - root.width()) > 1;
    const bool isLow = std::abs(needed.height() - root.height()) > 1;
    // The previous state is remembered: only the change to tight is reported, and a root that fits
    // again can be reported anew.
    if (std::exchange(isTight, isNarrow || isLow) || !isTight) return;
    // Made only to name the root's size in the report; it is never added to the solver.
    const NSLayoutConstraint size(&root, isNarrow ? NSLayoutConstraint::Width : NSLayoutConstraint::Height,
                                  NSLayoutConstraint::Equal, nullptr, NSLayoutConstraint::NotAnAttribute, 1,
                                  isNarrow ? root.width() : root.height());
    NSLayoutConstraint::reportConflict(size);
}
