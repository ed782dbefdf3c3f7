#pragma once

#include "app/ZQ50UI/Bind/UIViewBind.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"

// A book's cover: with a shadow behind it, or filled out below a flag in the corner.
class ZQ50CoverView : public ZQXibView, public UIBindable {
    Q_OBJECT
    FIELD(Ref<UIImageView>, coverView)
    FIELD(Ref<UIImageView>, shadowView)
    FIELD(Ref<UIImageView>, flagView)
    FIELD(Ref<NSLayoutConstraint>, leftConstraint)
    FIELD(Ref<NSLayoutConstraint>, rightConstraint)
    OBSERVED(bool, flagHidden, setFlagHidden)
    Q_PROPERTY(UIImage coverImage READ coverImage WRITE setCoverImage)
    Q_PROPERTY(UIImage shadowImage READ shadowImage WRITE setShadowImage)
    Q_PROPERTY(UIImage placeholdImage READ placeholdImage WRITE setPlaceholdImage)
public:
    ZQ50CoverView() : ZQ50CoverView(QRectF()) {}
    explicit ZQ50CoverView(const QRectF& frame);

    UIImage coverImage() const { return coverView->image(); }
    void setCoverImage(const UIImage& image) { coverView->setImage(image); }
    UIImage shadowImage() const { return shadowView->image(); }
    void setShadowImage(const UIImage& image) { shadowView->setImage(image); }

    void setImageWithURL(const QString& address, const UIImage& placeholder = {},
                         ImageCache::Options options = ImageCache::RetryFailed,
                         UIImageView::WebImageCompletion completed = {}) {
        coverView->setImageWithURL(address, placeholder, options, std::move(completed));
    }

    // While a bound cover loads, and when it can't be had: the cover that was there at first, until set.
    UIImage placeholdImage() const { return ::placeholdImage(coverView.get()); }
    void setPlaceholdImage(const UIImage& image) { ::setPlaceholdImage(coverView.get(), image); }
    void setDefaultPropertyValue(const UIBProperty& property) override;

private:
    void showFlag();
    void placeShadow();
};
