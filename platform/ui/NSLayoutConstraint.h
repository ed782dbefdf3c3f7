#pragma once

#include "platform/core/Object.h"

#include <functional>
#include <initializer_list>

class UIView;

// How strongly a wish about the layout is held; 1000 must be kept.
using UILayoutPriority = float;
inline constexpr UILayoutPriority layoutPriorityRequired = 1000;
inline constexpr UILayoutPriority layoutPriorityDefaultHigh = 750;
inline constexpr UILayoutPriority layoutPriorityDefaultLow = 250;
inline constexpr UILayoutPriority layoutPriorityFittingSize = 50;

// One wish about the layout: first attribute (=, <=, >=) multiplier × second attribute + constant.
class NSLayoutConstraint : public Object {
    Q_OBJECT
    Q_PROPERTY(qreal constant READ constant WRITE setConstant)
    Q_PROPERTY(float priority READ priority WRITE setPriority)
    Q_PROPERTY(bool active READ isActive WRITE setActive)
    Q_PROPERTY(QString identifier MEMBER identifier)
public:
    enum Attribute {
        NotAnAttribute,
        Left,
        Right,
        Top,
        Bottom,
        Leading,
        Trailing,
        Width,
        Height,
        CenterX,
        CenterY
    };
    Q_ENUM(Attribute)
    enum Relation { LessThanOrEqual = -1, Equal = 0, GreaterThanOrEqual = 1 };
    Q_ENUM(Relation)

    NSLayoutConstraint(UIView* firstItem, Attribute firstAttribute, Relation relation, UIView* secondItem,
                       Attribute secondAttribute, qreal multiplier, qreal constant);
    ~NSLayoutConstraint() override;

    UIView* firstItem() const;
    Attribute firstAttribute() const { return firstAttribute_; }
    Relation relation() const { return relation_; }
    UIView* secondItem() const;
    Attribute secondAttribute() const { return secondAttribute_; }
    qreal multiplier() const { return multiplier_; }

    qreal constant() const { return constant_; }
    void setConstant(qreal constant);
    UILayoutPriority priority() const { return priority_; }
    void setPriority(UILayoutPriority priority);
    Ref<NSLayoutConstraint> withPriority(UILayoutPriority priority);

    // Active constraints are held by the nearest view that contains both items. Activating one lets the
    // solver place its first item (translatesAutoresizingMaskIntoConstraints becomes false).
    bool isActive() const { return holder(); }
    void setActive(bool active);
    UIView* holder() const;
    static void activate(std::initializer_list<Ref<NSLayoutConstraint>> constraints);

    QString description() const; // "UILabel.left = UIView.left + 16"
    QString identifier;

    // Told of every constraint that had to be given up because others contradict it; the application logs
    // them.
    using ConflictHandler = std::function<void(const NSLayoutConstraint& givenUp)>;
    static ConflictHandler setConflictHandler(ConflictHandler handler); // answers the one before

private:
    friend class LayoutSystem;
    friend class UIView;

    static void reportConflict(const NSLayoutConstraint& givenUp);
    bool hasSecondItem() const { return secondAttribute_ != NotAnAttribute; }
    void changed();

    QPointer<UIView> firstItem_;
    QPointer<UIView> secondItem_;
    QPointer<UIView> holder_;
    Attribute firstAttribute_;
    Attribute secondAttribute_;
    Relation relation_;
    UILayoutPriority priority_ = layoutPriorityRequired;
    qreal multiplier_;
    qreal constant_;
};
