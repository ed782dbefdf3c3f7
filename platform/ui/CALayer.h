#pragma once

#include "platform/ui/CAAnimation.h"

#include <QColor>
#include <QImage>
#include <QPainterPath>
#include <QTransform>

#include <memory>

class QPainter;
class UIView;
struct LayerPicture;
struct RunningAnimation;

// A rectangle of the screen with its looks, and the layers inside it. Every view stands on one.
// What is set is the layer's value at once; while an animation runs, another value may be on show.
class CALayer : public Object {
    Q_OBJECT
    Q_PROPERTY(QRectF frame READ frame WRITE setFrame)
    Q_PROPERTY(QRectF bounds READ bounds WRITE setBounds)
    Q_PROPERTY(QPointF position READ position WRITE setPosition)
    Q_PROPERTY(QPointF anchorPoint READ anchorPoint WRITE setAnchorPoint)
    Q_PROPERTY(QTransform transform READ transform WRITE setTransform)
    Q_PROPERTY(qreal zPosition READ zPosition WRITE setZPosition)
    Q_PROPERTY(qreal opacity READ opacity WRITE setOpacity)
    Q_PROPERTY(bool hidden READ isHidden WRITE setHidden)
    Q_PROPERTY(bool masksToBounds READ masksToBounds WRITE setMasksToBounds)
    Q_PROPERTY(QColor backgroundColor READ backgroundColor WRITE setBackgroundColor)
    Q_PROPERTY(qreal cornerRadius READ cornerRadius WRITE setCornerRadius)
    Q_PROPERTY(QColor borderColor READ borderColor WRITE setBorderColor)
    Q_PROPERTY(qreal borderWidth READ borderWidth WRITE setBorderWidth)
    Q_PROPERTY(QColor shadowColor READ shadowColor WRITE setShadowColor)
    Q_PROPERTY(qreal shadowOpacity READ shadowOpacity WRITE setShadowOpacity)
    Q_PROPERTY(QSizeF shadowOffset READ shadowOffset WRITE setShadowOffset)
    Q_PROPERTY(qreal shadowRadius READ shadowRadius WRITE setShadowRadius)
    Q_PROPERTY(QPainterPath shadowPath READ shadowPath WRITE setShadowPath)
    Q_PROPERTY(QImage contents READ contents WRITE setContents)
public:
    enum Gravity { Resize, ResizeAspect, ResizeAspectFill, Center };

    CALayer();
    ~CALayer() override;

    // The frame is what the layer covers in its superlayer, transform included.
    QRectF frame() const;
    void setFrame(const QRectF& frame);
    const QRectF& bounds() const { return bounds_; }
    void setBounds(const QRectF& bounds);
    QPointF position() const { return position_; }
    void setPosition(const QPointF& position);
    QPointF anchorPoint() const { return anchorPoint_; }
    void setAnchorPoint(const QPointF& anchorPoint);
    const QTransform& transform() const { return transform_; }
    void setTransform(const QTransform& transform);
    qreal zPosition() const { return zPosition_; }
    void setZPosition(qreal zPosition);

    qreal opacity() const { return opacity_; }
    void setOpacity(qreal opacity);
    bool isHidden() const { return hidden_; }
    void setHidden(bool hidden);
    bool masksToBounds() const { return masksToBounds_; }
    void setMasksToBounds(bool masks);

    const QColor& backgroundColor() const { return backgroundColor_; }
    void setBackgroundColor(const QColor& color);
    qreal cornerRadius() const { return cornerRadius_; }
    void setCornerRadius(qreal radius);
    const QColor& borderColor() const { return borderColor_; }
    void setBorderColor(const QColor& color);
    qreal borderWidth() const { return borderWidth_; }
    void setBorderWidth(qreal width);

    const QColor& shadowColor() const { return shadowColor_; }
    void setShadowColor(const QColor& color);
    qreal shadowOpacity() const { return shadowOpacity_; }
    void setShadowOpacity(qreal opacity);
    const QSizeF& shadowOffset() const { return shadowOffset_; }
    void setShadowOffset(const QSizeF& offset);
    qreal shadowRadius() const { return shadowRadius_; }
    void setShadowRadius(qreal radius);
    const QPainterPath& shadowPath() const { return shadowPath_; } // empty: the shape of what the layer shows
    void setShadowPath(const QPainterPath& path);

    // A picture that fills the layer by its gravity.
    const QImage& contents() const { return contents_; }
    void setContents(const QImage& contents);
    Gravity contentsGravity() const { return contentsGravity_; }
    void setContentsGravity(Gravity gravity);

    // Only where the mask is opaque is the layer seen. The mask's frame lies in the layer's coordinates.
    CALayer* mask() const { return mask_.get(); }
    void setMask(const Ref<CALayer>& mask);

    CALayer* superlayer() const { return superlayer_; }
    const QList<Ref<CALayer>>& sublayers() const { return sublayers_; }
    void addSublayer(const Ref<CALayer>& layer);
    void insertSublayer(const Ref<CALayer>& layer, int index);
    void removeFromSuperlayer();
    UIView* view() const { return view_; } // null for a layer without a view of its own

    bool drawsLetters = false; // whose weight depends on the ground that they stand on
    // Paints on top of the background and below the sublayers, in the layer's coordinates.
    virtual void drawInContext(QPainter& painter, const QRectF& dirtyRect);
    void setNeedsDisplay();
    void setNeedsDisplayInRect(const QRectF& rect);
    // Draws the layer and everything in it, its own place and opacity left aside.
    void render(QPainter& painter) const;

    void addAnimation(const Ref<CAAnimation>& animation,
                      const QString& key = {}); // replaces that of the same key
    CAAnimation* animationForKey(const QString& key) const;
    void removeAnimation(const QString& key);
    void removeAllAnimations();
    bool isAnimating() const { return !animations.empty(); }

    // The value that is on the screen just now, by property name.
    QVariant shownValue(const QByteArray& key) const;
    void setShownValue(const QByteArray& key, const QVariant& value); // for animations

    QTransform transformToSuperlayer() const;      // from this layer's coordinates, by the set values
    QTransform shownTransformToSuperlayer() const; // by the values on show

protected:
    enum Dirty {
        Look = 1,       // what is in the layer
        Place = 2,      // where the layer as a whole lies, and how much of it shines through
        Descendant = 4, // something inside
        Scrolled = 8    // the bounds' origin
    };

    // Sets a value; inside an animation block the change is also set in motion.
    template <typename T>
    void change(const char* key, T& member, const T& value, int what = Look) {
        if (member == value) return;
        animateChange(key, member, value);
        member = value;
        markDirty(what);
    }
    // The value on show of a member.
    template <typename T>
    T shown(const char* key, const T& member) const {
        if (shownValues.isEmpty()) return member;
        auto value = shownValues.constFind(QByteArray::fromRawData(key, qstrlen(key)));
        return value == shownValues.constEnd() ? member : value->template value<T>();
    }
    // What the layer itself may paint on, beside its shadow.
    virtual QRectF paintedRect() const { return shown("bounds", bounds_); }

private:
    friend class UIView;
    friend class LayerPainter;
    friend class LayerRenderer;
    friend class LayerAnimator;
    friend class AnimationBlock;

    void markDirty(int what);
    bool isMovingWithoutTouches() const;
    template <typename T>
    void animateChange(const char* key, const T& from, const T& to) {
        if (changesAreAnimated()) startMoving(key, QVariant::fromValue(from), QVariant::fromValue(to));
    }
    static bool changesAreAnimated();
    void startMoving(const char* key, const QVariant& from, const QVariant& to);
    QTransform placing(const QPointF& position, const QRectF& bounds, const QTransform& transform) const;
    void forgetPictures();
    void clearShownValues();
    bool isAnimatingLook() const;

    QRectF bounds_;
    QPointF position_;
    QPointF anchorPoint_{0.5, 0.5};
    QTransform transform_;
    qreal zPosition_ = 0;
    qreal opacity_ = 1;
    QColor backgroundColor_;
    qreal cornerRadius_ = 0;
    QColor borderColor_{Qt::black};
    qreal borderWidth_ = 0;
    QColor shadowColor_{Qt::black};
    qreal shadowOpacity_ = 0;
    QSizeF shadowOffset_{0, -3};
    qreal shadowRadius_ = 3;
    QPainterPath shadowPath_;
    QImage contents_;
    Gravity contentsGravity_ = Resize;
    bool hidden_ = false;
    bool masksToBounds_ = false;

    UIView* view_ = nullptr;
    CALayer* superlayer_ = nullptr;
    QList<Ref<CALayer>> sublayers_;
    Ref<CALayer> mask_;

    std::vector<std::unique_ptr<RunningAnimation>> animations;
    QHash<QByteArray, QVariant> shownValues;

    int dirty = 0;
    bool paintsNothing = false; // beside its background, as its drawing has shown
    std::unique_ptr<LayerPicture> picture;
};
