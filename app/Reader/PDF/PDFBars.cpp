/*
 * Shows and hides the bars over a PDF and turns the sliders into page numbers and brightness.
 * showPage brings in the current page, while the progress slider gives out a fraction through
 * progressChosen and leaves turning the page to the listener. The brightness slider works at once
 * on the veil and on the stored setting. The flag shown covers the main bars only; the brightness
 * bar opens by its own button but is hidden together with them.
 */
#include "app/Reader/PDF/PDFBars.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "app/Reader/Shell/ReaderBrightness.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(PDFBars)

namespace {

void setToolBarHidden(const Ref<UIView>& bar, bool hidden, bool animated = false) {
    constexpr double fadeDuration = 0.27, faded = 0.2;
    // Without animation the alpha is set as well, because the end of an earlier fade may still
    // come and judges by it.
    if (!animated) {
        bar->setHidden(hidden);
        return bar->setAlpha(hidden ? faded : 1);
    }
    // Has to be visible before it fades in; when it fades out, it is hidden only at the end.
    if (!hidden) bar->setHidden(false);
    UIView::animate(
        fadeDuration, 0, UIView::AllowUserInteraction, [&] { bar->setAlpha(hidden ? faded : 1); },
        [bar](bool) { bar->setHidden(bar->alpha() < 1); }); // it may have been called back meanwhile
}

}

PDFBars::PDFBars(const QRectF& frame) : ZQXibView(frame) {
    // Comes before everything below, which uses the sliders and bars as already set.
    loadView();
    setAutoresizingMask(FlexibleWidth | FlexibleHeight);
    dressSliders();
    readingProgressSlider->addTarget(this, &PDFBars::handleSlidingProgressSlider,
                                     UIControl::TouchDragInside | UIControl::TouchDragOutside);
    ReaderBrightness::storeDefaults();
    brightnessSlider->setValue(ZQGlobal::getReaderBrightness(false));
    brightnessMaskView->setAlpha(1 - brightnessSlider->value());
    // Without animation this gets past the test for shown, which is still false here, and so
    // really hides the bars.
    hideBars(false);
}

void PDFBars::dressSliders() {
    constexpr auto normal = UIControl::Normal;
    readingProgressSlider->setThumbImage(UIImage::imageNamed("iphone_pdf_progressbar_icon"), normal);
    readingProgressSlider->setMinimumTrackImage(UIImage::imageNamed("iphone_pdf_progress_body"), normal);
    brightnessSlider->setThumbImage(UIImage::imageNamed("iphone_newread_bright_thumb"), normal);
    brightnessSlider->setMinimumTrackImage(UIImage::imageNamed("iphone_newread_bright_seekbar_progress"),
                                           normal);
    for (UISlider* slider : QList<UISlider*>{readingProgressSlider.get(), brightnessSlider.get()})
        slider->setMaximumTrackImage(UIImage::imageNamed("iphone_newread_bright_seekbar_bg"), normal);
}

UIView* PDFBars::hitTest(const QPointF& point, const UIEvent* event) {
    UIView* hit = ZQXibView::hitTest(point, event);
    // A hit on the bare background counts as none, which lets the touch reach the pages below.
    return hit == this || hit == contentView() ? nullptr : hit;
}

void PDFBars::showBars() {
    for (const Ref<UIView>& bar : {topToolBarPanel, bottomToolBar, pageNumberPanel})
        setToolBarHidden(bar, false);
    // The page number counts from 0, so the last page gives 1: page 5 of 11 gives 5 / 10, half
    // way. A single page, or none, is set to the end without dividing by 0.
    const double share = pageCount > 1 ? double(pageNumber) / (pageCount - 1) : 1;
    readingProgressSlider->setValue(share * readingProgressSlider->maximumValue());
    shown = true;
    emit shownChanged();
}

void PDFBars::hideBars(bool animated) {
    // Keeps bars that are already hidden from being made visible to a fade, and listeners from a
    // needless signal.
    if (animated && !shown) return;
    for (const Ref<UIView>& bar : {topToolBarPanel, bottomToolBar, pageNumberPanel, brightnessToolBar})
        setToolBarHidden(bar, true, animated);
    shown = false;
    emit shownChanged();
}

void PDFBars::showPage(int number, int count) {
    pageNumber = number;
    pageCount = count;
    readingProgressSlider->setValue((number + 1) * readingProgressSlider->maximumValue() / count);
    currentPageNumberLabel->setText(QString::number(number + 1));
    totalPageNumberLabel->setText(QString::number(count));
}

double PDFBars::sliderFraction() const {
    return readingProgressSlider->value() / readingProgressSlider->maximumValue();
}

void PDFBars::handleSlidingProgressSlider() {
    // Only the label follows the finger. Half way through 11 pages it gives int(0.5 * 10) + 1, so
    // 6; at the very end it gives 11.
    currentPageNumberLabel->setText(QString::number(int(sliderFraction() * (pageCount - 1)) + 1));
}

void PDFBars::onClick_brightnessButton() {
    setToolBarHidden(brightnessToolBar, !brightnessToolBar->isHidden());
}

void PDFBars::handleBrightnessSlider() {
    const double value = brightnessSlider->value();
    // The veil is the reverse of the slider: at 0.3 it has an alpha of 0.7. It follows the slider
    // all the way down, while the stored value stops at leastStoredBrightness.
    brightnessMaskView->setAlpha(1 - value);
    ZQGlobal::setReaderBrightness(std::max(float(value), ZQReaderSettingValues::leastStoredBrightness),
                                  false);
}

#include "moc_PDFBars.cpp"
