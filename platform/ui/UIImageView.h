#pragma once

#include "platform/core/Subscription.h"
#include "platform/core/network/ImageCache.h"
#include "platform/ui/UIImage.h"
#include "platform/ui/UIView.h"

// Shows an image in its content mode. An animated image plays by itself while it can be seen.
class UIImageView : public UIView {
    Q_OBJECT
    Q_PROPERTY(UIImage image READ image WRITE setImage NOTIFY imageChanged)
    Q_PROPERTY(UIImage highlightedImage READ highlightedImage WRITE setHighlightedImage)
    Q_PROPERTY(bool highlighted READ isHighlighted WRITE setHighlighted)
    Q_PROPERTY(double animationDuration MEMBER animationDuration)
    Q_PROPERTY(int animationRepeatCount MEMBER animationRepeatCount)
public:
    UIImageView() : UIImageView(UIImage()) {}
    explicit UIImageView(const QRectF& frame);
    explicit UIImageView(const UIImage& image); // as large as the image

    const UIImage& image() const { return image_; }
    virtual void setImage(const UIImage& image);
    Q_SIGNAL void imageChanged();
    const UIImage& highlightedImage() const { return highlightedImage_; }
    void setHighlightedImage(const UIImage& image);
    bool isHighlighted() const { return highlighted; }
    void setHighlighted(bool highlighted);

    // Shows the picture at a web address. The placeholder is there until it has come, and when it can't be
    // had.
    using WebImageCompletion = std::function<void(const UIImage& image, const Error& error)>;
    void setImageWithURL(const QString& address, const UIImage& placeholder = {},
                         ImageCache::Options options = ImageCache::RetryFailed,
                         WebImageCompletion completed = {});
    void cancelCurrentImageLoad();

    // Pictures shown in turn instead of the image, between start and stop.
    const QList<UIImage>& animationImages() const { return animationImages_; }
    void setAnimationImages(const QList<UIImage>& images);
    double animationDuration = 0; // 0: a thirtieth of a second for each
    int animationRepeatCount = 0; // 0: for ever
    void startAnimating();
    void stopAnimating();
    bool isAnimating() const { return animating; }

    // Where the image lies in the view.
    QRectF imageRect() const;

    void drawRect(QPainter& painter, const QRectF& rect) override;
    QSizeF intrinsicContentSize() const override;
    QSizeF sizeThatFits(const QSizeF& size) const override;
    void didMoveToWindow() override;
    void tintColorDidChange() override { setNeedsDisplay(); }

private:
    const UIImage& resting() const { return highlighted && highlightedImage_ ? highlightedImage_ : image_; }
    const QList<UIImage>& frames() const;
    double framesDuration() const;
    UIImage shownImage() const;
    void play();
    void step(double now);

    UIImage image_;
    UIImage highlightedImage_;
    QList<UIImage> animationImages_;
    bool highlighted = false;
    bool animating = false;
    double startTime = 0;
    int shownFrame = 0;
    Subscription clock;
    AsyncTask<ImageCache::Picture> webImage; // the latest that was asked for
};
