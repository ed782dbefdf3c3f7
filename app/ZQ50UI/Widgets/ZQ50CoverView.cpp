/*
 * Switches a cover between two looks: fitted with a shadow, or filling its frame below a flag. A
 * change of flagHidden runs showFlag(); changes of the picture or its geometry run placeShadow().
 */
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQ50CoverView)

ZQ50CoverView::ZQ50CoverView(const QRectF& frame) : ZQXibView(frame) {
    loadView();
    // Written to the field before the connections exist, so showFlag() is called by hand below.
    flagHidden_ = true;
    connect(this, &ZQ50CoverView::flagHiddenChanged, this, &ZQ50CoverView::showFlag);
    connect(coverView.get(), &UIView::geometryChanged, this, &ZQ50CoverView::placeShadow);
    connect(coverView.get(), &UIImageView::imageChanged, this, &ZQ50CoverView::placeShadow);
    showFlag();
}

// Around the picture, which may be narrower or lower than the view.
void ZQ50CoverView::placeShadow() {
    const QRectF picture = coverView->imageRect().translated(coverView->origin());
    // A picture of 100 by 150 gets a shadow of 112 by 162 that reaches furthest below.
    shadowView->setFrame(picture.adjusted(-6, -4, 6, 8));
}

void ZQ50CoverView::showFlag() {
    flagView->setHidden(flagHidden());
    shadowView->setHidden(!flagHidden());
    coverView->setContentMode(flagHidden() ? ScaleAspectFit : ScaleAspectFill);
    // The content mode moves the picture within an unchanged frame.
    placeShadow();
}

void ZQ50CoverView::setDefaultPropertyValue(const UIBProperty& property) {
    ::setDefaultPropertyValue(coverView.get(), property);
}

#include "moc_ZQ50CoverView.cpp"
