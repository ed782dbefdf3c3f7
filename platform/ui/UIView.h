#pragma once

#include "platform/ui/CALayer.h"
#include "platform/ui/UIGeometry.h"
#include "platform/ui/UIResponder.h"
#include "platform/ui/constraints/LayoutAnchor.h"

class LayoutSystem;
class UIGestureRecognizer;
class UIViewController;
class UIWindow;

// A rectangle of a screen: has a place in its superview, paints itself, holds subviews and takes touches.
// Subviews are owned by their superview, back to front. Main thread only.
class UIView : public UIResponder {
    Q_OBJECT
    Q_PROPERTY(QRectF frame READ frame WRITE setFrame NOTIFY geometryChanged)
    Q_PROPERTY(QRectF bounds READ bounds WRITE setBounds NOTIFY geometryChanged)
    Q_PROPERTY(QPointF center READ center WRITE setCenter NOTIFY geometryChanged)
    Q_PROPERTY(QTransform transform READ transform WRITE setTransform)
    Q_PROPERTY(qreal alpha READ alpha WRITE setAlpha)
    Q_PROPERTY(bool hidden READ isHidden WRITE setHidden)
    Q_PROPERTY(bool opaque READ isOpaque WRITE setOpaque)
    Q_PROPERTY(int tag READ tag WRITE setTag)
    Q_PROPERTY(QColor backgroundColor READ backgroundColor WRITE setBackgroundColor)
    Q_PROPERTY(QColor tintColor READ tintColor WRITE setTintColor)
    Q_PROPERTY(ContentMode contentMode READ contentMode WRITE setContentMode)
    Q_PROPERTY(bool clipsToBounds READ clipsToBounds WRITE setClipsToBounds)
    Q_PROPERTY(bool userInteractionEnabled READ isUserInteractionEnabled WRITE setUserInteractionEnabled)
    Q_PROPERTY(bool multipleTouchEnabled READ isMultipleTouchEnabled WRITE setMultipleTouchEnabled)
    Q_PROPERTY(bool exclusiveTouch READ isExclusiveTouch WRITE setExclusiveTouch)
    Q_PROPERTY(Autoresizing autoresizingMask READ autoresizingMask WRITE setAutoresizingMask)
    Q_PROPERTY(bool autoresizesSubviews READ autoresizesSubviews WRITE setAutoresizesSubviews)
    Q_PROPERTY(bool translatesAutoresizingMaskIntoConstraints READ translatesAutoresizingMaskIntoConstraints
                   WRITE setTranslatesAutoresizingMaskIntoConstraints)
    Q_PROPERTY(float horizontalHugging READ horizontalHugging WRITE setHorizontalHugging)
    Q_PROPERTY(float verticalHugging READ verticalHugging WRITE setVerticalHugging)
    Q_PROPERTY(float horizontalCompression READ horizontalCompression WRITE setHorizontalCompression)
    Q_PROPERTY(float verticalCompression READ verticalCompression WRITE setVerticalCompression)
    Q_PROPERTY(qreal cornerRadius READ cornerRadius WRITE setCornerRadius)
    Q_PROPERTY(QColor borderColor READ borderColor WRITE setBorderColor)
    Q_PROPERTY(qreal borderWidth READ borderWidth WRITE setBorderWidth)
    Q_PROPERTY(QColor shadowColor READ shadowColor WRITE setShadowColor)
    Q_PROPERTY(QPainterPath shadowPath READ shadowPath WRITE setShadowPath)
    Q_PROPERTY(QSizeF shadowOffset READ shadowOffset WRITE setShadowOffset)
    Q_PROPERTY(qreal shadowOpacity READ shadowOpacity WRITE setShadowOpacity)
    Q_PROPERTY(UIEdgeInsets touchOutsets MEMBER touchOutsets)
    Q_PROPERTY(QString accessibilityLabel MEMBER accessibilityLabel)
    Q_PROPERTY(QString accessibilityIdentifier MEMBER accessibilityIdentifier)
public:
    // How contents fill the bounds, and what happens to them when the size changes.
    enum ContentMode {
        ScaleToFill,
        ScaleAspectFit,
        ScaleAspectFill,
        Redraw,
        Center,
        Top,
        Bottom,
        Left,
        Right,
        TopLeft,
        TopRight,
        BottomLeft,
        BottomRight
    };
    Q_ENUM(ContentMode)

    // What gives when the superview's size changes.
    enum AutoresizingPart {
        FlexibleNone = 0,
        FlexibleLeftMargin = 1,
        FlexibleWidth = 2,
        FlexibleRightMargin = 4,
        FlexibleTopMargin = 8,
        FlexibleHeight = 16,
        FlexibleBottomMargin = 32
    };
    Q_DECLARE_FLAGS(Autoresizing, AutoresizingPart)
    Q_FLAG(Autoresizing)

    UIView() : UIView(QRectF()) {}
    explicit UIView(const QRectF& frame);
    ~UIView() override;

    CALayer* layer() const { return layer_.get(); }

    // Place and size, in points. The frame lies in the superview's coordinates; the bounds are the view's
    // own.
    QRectF frame() const { return layer_->frame(); }
    void setFrame(const QRectF& frame);
    QRectF bounds() const { return layer_->bounds(); }
    void setBounds(const QRectF& bounds);
    QPointF center() const { return layer_->position(); }
    void setCenter(const QPointF& center);
    const QTransform& transform() const { return layer_->transform(); }
    void setTransform(const QTransform& transform);

    QPointF origin() const { return frame().topLeft(); }
    void setOrigin(const QPointF& origin);
    QSizeF size() const { return bounds().size(); }
    void setSize(const QSizeF& size);
    qreal x() const { return frame().x(); }
    void setX(qreal x);
    qreal y() const { return frame().y(); }
    void setY(qreal y);
    qreal width() const { return bounds().width(); }
    void setWidth(qreal width);
    qreal height() const { return bounds().height(); }
    void setHeight(qreal height);
    qreal right() const { return x() + width(); }
    qreal bottom() const { return y() + height(); }
    qreal centerX() const { return center().x(); }
    void setCenterX(qreal x) { setCenter({x, center().y()}); }
    qreal centerY() const { return center().y(); }
    void setCenterY(qreal y) { setCenter({center().x(), y}); }

    // Looks.
    qreal alpha() const { return layer_->opacity(); }
    void setAlpha(qreal alpha) { layer_->setOpacity(alpha); }
    bool isHidden() const { return layer_->isHidden(); }
    virtual void setHidden(bool hidden) { layer_->setHidden(hidden); }
    bool isOpaque() const { return opaque; }
    void setOpaque(bool isOpaque) { opaque = isOpaque; }
    const QColor& backgroundColor() const { return layer_->backgroundColor(); }
    virtual void setBackgroundColor(const QColor& color) { layer_->setBackgroundColor(color); }
    QColor tintColor() const; // inherited from the superview until set
    void setTintColor(const QColor& color);
    virtual void tintColorDidChange() {}
    ContentMode contentMode() const { return contentMode_; }
    virtual void setContentMode(ContentMode mode);
    bool clipsToBounds() const { return layer_->masksToBounds(); }
    void setClipsToBounds(bool clips) { layer_->setMasksToBounds(clips); }

    qreal cornerRadius() const { return layer_->cornerRadius(); }
    void setCornerRadius(qreal radius); // also clips to the bounds
    const QColor& borderColor() const { return layer_->borderColor(); }
    void setBorderColor(const QColor& color) { layer_->setBorderColor(color); }
    qreal borderWidth() const { return layer_->borderWidth(); }
    void setBorderWidth(qreal width) { layer_->setBorderWidth(width); }
    const QColor& shadowColor() const { return layer_->shadowColor(); }
    void setShadowColor(const QColor& color) { layer_->setShadowColor(color); }
    const QPainterPath& shadowPath() const { return layer_->shadowPath(); }
    void setShadowPath(const QPainterPath& path) { layer_->setShadowPath(path); }
    const QSizeF& shadowOffset() const { return layer_->shadowOffset(); }
    void setShadowOffset(const QSizeF& offset) { layer_->setShadowOffset(offset); }
    qreal shadowOpacity() const { return layer_->shadowOpacity(); }
    void setShadowOpacity(qreal opacity) { layer_->setShadowOpacity(opacity); }

    // Paints the view's own content, on its background and below its subviews, in its coordinates.
    // It may be asked for a part only, and at any time: it must depend on nothing but the view's state.
    virtual void drawRect(QPainter& painter, const QRectF& rect);
    void setNeedsDisplay() { layer_->setNeedsDisplay(); }
    void setNeedsDisplayInRect(const QRectF& rect) { layer_->setNeedsDisplayInRect(rect); }

    // The view with all that is in it, as a picture at the screen's scale.
    QImage snapshotImage(qreal scale = 2) const;

    // The tree.
    UIView* superview() const { return superview_; }
    UIWindow* window() const { return window_; }
    const QList<Ref<UIView>>& subviews() const { return subviews_; }
    void addSubview(const Ref<UIView>& view);
    void insertSubview(const Ref<UIView>& view, int index);
    void insertSubviewAbove(const Ref<UIView>& view, const UIView* sibling);
    void insertSubviewBelow(const Ref<UIView>& view, const UIView* sibling);
    void exchangeSubviews(int first, int second);
    void bringSubviewToFront(UIView* view);
    virtual void removeFromSuperview();
    void removeAllSubviews();
    bool isDescendantOf(const UIView* view) const; // a view descends from itself
    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    UIView* viewWithTag(int tag); // this view or the first below it
    virtual void didAddSubview(UIView*) {}
    virtual void willRemoveSubview(UIView*) {}
    virtual void willMoveToSuperview(UIView*) {}
    virtual void didMoveToSuperview() {}
    virtual void willMoveToWindow(UIWindow*) {}
    virtual void didMoveToWindow() {}
    virtual void awakeFromNib() {} // everything that the layout file says has been set
    virtual UIView* layoutFileContainer() { return this; } // where a layout file's views go
    // Lists take the cells that a layout file puts into them, to be made again and again. Their classes say
    // Q_CLASSINFO("prototypes", "yes").
    virtual void registerPrototype(const QString& /*identifier*/,
                                   const std::function<Ref<UIView>()>& /*maker*/) {}

    // The controller whose view this is; it comes next in the responder chain.
    UIViewController* controller() const { return controller_; }
    void setController(UIViewController* controller) { controller_ = controller; }
    UIResponder* nextResponder() const override;

    // Null stands for the screen.
    QPointF convertPointToView(const QPointF& point, const UIView* view) const;
    QPointF convertPointFromView(const QPointF& point, const UIView* view) const;
    QRectF convertRectToView(const QRectF& rect, const UIView* view) const;
    QRectF convertRectFromView(const QRectF& rect, const UIView* view) const;

    // Touches.
    virtual UIView* hitTest(const QPointF& point, const UIEvent* event = nullptr);
    virtual bool pointInside(const QPointF& point, const UIEvent* event = nullptr) const;
    bool isUserInteractionEnabled() const { return interactionEnabled; }
    virtual void setUserInteractionEnabled(bool enabled) { interactionEnabled = enabled; }
    bool isMultipleTouchEnabled() const { return multipleTouch; }
    void setMultipleTouchEnabled(bool enabled) { multipleTouch = enabled; }
    bool isExclusiveTouch() const { return exclusiveTouch; }
    void setExclusiveTouch(bool exclusive) { exclusiveTouch = exclusive; }
    UIEdgeInsets touchOutsets; // how far outside its bounds a visible view takes touches
    const QList<Ref<UIGestureRecognizer>>& gestureRecognizers() const { return gestureRecognizers_; }
    void addGestureRecognizer(const Ref<UIGestureRecognizer>& recognizer);
    void removeGestureRecognizer(UIGestureRecognizer* recognizer);
    // Asked for the recognizers of this view, and for those of the views around it when the finger came down
    // here: so a button keeps its taps for itself.
    virtual bool gestureRecognizerShouldBegin(UIGestureRecognizer*) { return true; }
    void endEditing(bool force = true); // the first responder in here gives up the keyboard

    // Layout. A pass runs before the next frame, or at once with layoutIfNeeded().
    void setNeedsLayout();
    void layoutIfNeeded();
    virtual void
    layoutSubviews(); // call it first in overrides: it places the subviews that constraints place
    // Runs before every view's own layout pass.
    static void setLayoutHook(void (*hook)(UIView&));
    Autoresizing autoresizingMask() const { return autoresizing; }
    void setAutoresizingMask(Autoresizing mask) { autoresizing = mask; }
    bool autoresizesSubviews() const { return resizesSubviews; }
    void setAutoresizesSubviews(bool resizes) { resizesSubviews = resizes; }
    virtual QSizeF sizeThatFits(const QSizeF& size) const; // the current size, unless a subclass knows better
    void sizeToFit();

    // Constraints.
    LayoutAnchor leftAnchor() { return {this, NSLayoutConstraint::Left}; }
    LayoutAnchor rightAnchor() { return {this, NSLayoutConstraint::Right}; }
    LayoutAnchor topAnchor() { return {this, NSLayoutConstraint::Top}; }
    LayoutAnchor bottomAnchor() { return {this, NSLayoutConstraint::Bottom}; }
    LayoutAnchor widthAnchor() { return {this, NSLayoutConstraint::Width}; }
    LayoutAnchor heightAnchor() { return {this, NSLayoutConstraint::Height}; }
    LayoutAnchor centerXAnchor() { return {this, NSLayoutConstraint::CenterX}; }
    LayoutAnchor centerYAnchor() { return {this, NSLayoutConstraint::CenterY}; }
    void pinEdges(UIView* view, const UIEdgeInsets& insets = {}); // this view's edges to the other's

    const QList<Ref<NSLayoutConstraint>>& constraints() const { return constraints_; }
    void addConstraint(const Ref<NSLayoutConstraint>& constraint);
    void removeConstraint(NSLayoutConstraint* constraint);
    bool translatesAutoresizingMaskIntoConstraints() const { return !placedByConstraints; }
    void setTranslatesAutoresizingMaskIntoConstraints(bool translates);
    void setNeedsUpdateConstraints();
    virtual void updateConstraints() {}

    // The natural size of the content; noIntrinsicMetric where there is none.
    virtual QSizeF intrinsicContentSize() const { return {noIntrinsicMetric, noIntrinsicMetric}; }
    // Content that wraps answers its height at a width; intrinsicContentSize() is then its size on one line.
    virtual qreal wrappedHeight(qreal width) const;
    void invalidateIntrinsicContentSize();
    // How strongly the view resists growing and shrinking away from its natural size.
    float horizontalHugging() const { return hugging[0]; }
    float verticalHugging() const { return hugging[1]; }
    float horizontalCompression() const { return compression[0]; }
    float verticalCompression() const { return compression[1]; }
    void setHorizontalHugging(float priority) { setContentPriority(hugging[0], priority); }
    void setVerticalHugging(float priority) { setContentPriority(hugging[1], priority); }
    void setHorizontalCompression(float priority) { setContentPriority(compression[0], priority); }
    void setVerticalCompression(float priority) { setContentPriority(compression[1], priority); }

    // The size that the constraints inside the view give it, nearest to the target. For a row's height:
    // systemLayoutSizeFitting({width, 0}, layoutPriorityRequired)
    virtual QSizeF systemLayoutSizeFitting(const QSizeF& target = {},
                                           UILayoutPriority horizontal = layoutPriorityFittingSize,
                                           UILayoutPriority vertical = layoutPriorityFittingSize);

    // Constraints between a scroll view's edges and the views in it measure its content.
    virtual bool edgesMeasureContent() const { return false; }
    virtual void setMeasuredContentSize(const QSizeF&) {}

    // Animations: what the changes set is set at once, and shown as a movement.
    enum AnimationOption {
        CurveEaseInOut = 0,
        CurveEaseIn = 1,
        CurveEaseOut = 2,
        CurveLinear = 3,
        CurveMask = 3,
        Repeat = 4,
        Autoreverse = 8,
        AllowUserInteraction = 16,
        BeginFromCurrentState = 0, // always so
        LayoutSubviews = 32,
        TransitionCrossDissolve = 1 << 8,
        TransitionFlipFromLeft = 2 << 8,
        TransitionFlipFromRight = 3 << 8,
        TransitionCurlUp = 4 << 8,
        TransitionCurlDown = 5 << 8,
        TransitionMask = 7 << 8
    };
    Q_DECLARE_FLAGS(AnimationOptions, AnimationOption)
    using Changes = std::function<void()>;
    using Completion = std::function<void(bool finished)>;

    static void animate(double duration, const Changes& changes, const Completion& completion = {});
    static void animate(double duration, double delay, AnimationOptions options, const Changes& changes,
                        const Completion& completion = {});
    static void animateWithSpring(double duration, double delay, double damping, double velocity,
                                  AnimationOptions options, const Changes& changes,
                                  const Completion& completion = {});
    // The view as it was turns into the view as the changes leave it.
    static void transition(UIView* view, double duration, AnimationOptions options, const Changes& changes,
                           const Completion& completion = {});
    static void performWithoutAnimation(const Changes& changes);
    static bool areAnimationsEnabled();
    static void setAnimationsEnabled(bool enabled);
    static bool isInAnimation(); // whether the caller runs inside changes that are animated

    QString accessibilityLabel;
    QString accessibilityIdentifier;

    Q_SIGNAL void geometryChanged();

protected:
    // For views that stand on a layer of another kind.
    UIView(const Ref<CALayer>& layer, const QRectF& frame);

private:
    friend class LayoutSystem;
    friend class NSLayoutConstraint;
    friend class UIWindow;

    void setWindow(UIWindow* window);
    void detach(UIView* view);
    int indexOf(const UIView* subview) const;
    void tellOfTint();
    QTransform transformToScreen() const;
    QPointF convertPointFromSuperview(const QPointF& point) const;

    QPointF untransformedOrigin() const;
    void place(const QRectF& frame);
    void placeChanged(const QRectF& boundsBefore, const QPointF& centerBefore);
    void resizeSubviews(const QSizeF& oldSize);
    bool layoutTree();
    void updateConstraintsBelow();
    UIView* layoutRoot();
    enum LayoutChange { NewValues, NewStructure };
    void layoutInputsChanged(LayoutChange change);
    void tellLayoutOfFrame();
    void setContentPriority(float& member, float priority);

    Ref<CALayer> layer_;
    UIView* superview_ = nullptr;
    UIWindow* window_ = nullptr;
    UIViewController* controller_ = nullptr; // takes itself out when it goes
    QList<Ref<UIView>> subviews_;
    QList<Ref<UIGestureRecognizer>> gestureRecognizers_;
    QList<Ref<NSLayoutConstraint>> constraints_;
    std::unique_ptr<LayoutSystem> layoutSystem;
    std::unique_ptr<LayoutSystem> fittingSystem;
    QColor tintColor_;
    float hugging[2] = {layoutPriorityDefaultLow, layoutPriorityDefaultLow};
    float compression[2] = {layoutPriorityDefaultHigh, layoutPriorityDefaultHigh};
    int tag_ = 0;
    ContentMode contentMode_ = ScaleToFill;
    Autoresizing autoresizing;
    bool opaque = true;
    bool resizesSubviews = true;
    bool interactionEnabled = true;
    bool multipleTouch = false;
    bool exclusiveTouch = false;
    bool placedByConstraints = false;
    bool joinsOuterLayout = false; // a constraint reaches through this view
    bool needsLayout = true;
    bool needsUpdateConstraints = true;
};

Q_DECLARE_OPERATORS_FOR_FLAGS(UIView::Autoresizing)
Q_DECLARE_OPERATORS_FOR_FLAGS(UIView::AnimationOptions)
