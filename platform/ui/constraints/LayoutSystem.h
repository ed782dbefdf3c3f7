#pragma once

#include "platform/ui/NSLayoutConstraint.h"
#include "platform/ui/constraints/Simplex.h"

#include <QRectF>

#include <memory>
#include <unordered_map>

class UIView;

// Solves the constraints between a root and the views inside it. The root's size comes from outside, so each
// root, such as a list's row, is a small system of its own; it reaches down to views that keep their own
// frames.
class LayoutSystem {
public:
    enum Purpose {
        Placing, // inside the root as large as it is
        Fitting  // the root takes the size that its content needs
    };

    LayoutSystem(UIView& root, Purpose purpose) : root(root), purpose(purpose) {}

    void structureChanged() { staleStructure = staleValues = true; }
    void valuesChanged() { staleValues = true; }
    void contentChanged(UIView* view);
    void frameChanged(UIView* view); // of a view that keeps its own frame
    bool isStale() const { return staleValues; }

    // Solves what has changed and asks for the layout of all views whose subviews have to move.
    void update();
    QRectF frameOf(UIView* view); // in its superview, on whole pixels
    QSizeF fittingSize(const QSizeF& target, UILayoutPriority horizontal, UILayoutPriority vertical);

private:
    struct Size {
        int width = -1;
        int height = -1;
    };
    struct Item {
        QPointer<UIView> view;
        int x = -1, y = -1;
        Size size;
        Size content; // of a scroll view
        Simplex::Wish frame[4] = {Simplex::none, Simplex::none, Simplex::none, Simplex::none};
        Simplex::Wish atLeast[2] = {Simplex::none, Simplex::none}; // as large as its natural size
        Simplex::Wish atMost[2] = {Simplex::none, Simplex::none};
        Simplex::Wish notNegative[2] = {Simplex::none, Simplex::none};
        float priorities[4] = {};
        qreal natural[2] = {-1, -1};
        qreal wrappedAt = -1; // the width that its natural height is for
        bool staleContent = true;
        bool isPlaced = false;
        bool measuresContent = false;
        unsigned seen = 0;
    };
    struct Kept {
        Ref<NSLayoutConstraint> constraint;
        Simplex::Wish wish = Simplex::none;
        float priority = 0;
        bool isGivenUp = false;
        bool isReported = false;
        unsigned seen = 0;
    };
    using Terms = std::vector<Simplex::Term>;

    void solve();
    bool trySolving();
    void startAgain();
    void gather(UIView& view);
    void dropUnseenConstraints();
    void dropUnseenItems();
    void dropWishes(Item& item);
    Item& itemOf(UIView* view);
    void sizeRoot();
    void keepFrame(Item& item);
    void refresh(Kept& kept);
    bool keep(Kept& kept);
    static float priorityOf(const Kept& kept);
    void giveUp(Kept& kept);
    void addAttribute(Terms& terms, UIView* view, NSLayoutConstraint::Attribute attribute, UIView* common,
                      double factor);
    void measureContent(Item& item);
    void wishForContent(Item& item);
    bool wrapContent();
    bool raiseNegativeSizes();
    void wish(Simplex::Wish& wish, int variable, Simplex::Relation relation, double value, float priority);
    void drop(Simplex::Wish& wish);
    void reportTightRoot();

    UIView& root;
    Purpose purpose;
    std::unique_ptr<Simplex> solver;
    std::unordered_map<UIView*, Item> items;
    std::unordered_map<NSLayoutConstraint*, Kept> constraints;
    std::vector<Kept*> inOrder;
    QSizeF target;
    float targetPriorities[2] = {};
    unsigned round = 0;
    bool anyGivenUp = false;
    bool isTight = false;
    bool staleStructure = true;
    bool staleValues = true;
    bool isSolving = false;
};
