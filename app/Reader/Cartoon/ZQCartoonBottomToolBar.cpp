/*
 * Lays out the comic reader's bottom bar and keeps its slider, page counter and two switching
 * buttons up to date. placeIn fits the bar to a screen size and has to be called again when that
 * changes. setProgress and the slider's own changes both end in progressSliderValueChanged, so the
 * counter has one source.
 */
#include "app/Reader/Cartoon/ZQCartoonBottomToolBar.h"

#include "app/Reader/Shell/ReaderBarLook.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCartoonBottomToolBar)

ZQCartoonBottomToolBar::ZQCartoonBottomToolBar() : ZQXibView(QRectF(0, 0, 375, 110)) {
    loadView();
    setBackgroundColor(ReaderBarLook::background);
    progressSlider->setMinimumTrackImage(UIImage::imageNamed("iPhone_progress_front"), UIControl::Normal);
    progressSlider->setMaximumTrackImage(UIImage::imageNamed("iPhone_progress_bg"), UIControl::Normal);
    progressSlider->setThumbImage(UIImage::imageNamed("iPhone_progress_ball"), UIControl::Normal);
    setProgress(0, 0);
}

void ZQCartoonBottomToolBar::placeIn(const QSizeF& screen) {
    constexpr double rowHeight = 55;
    const bool liesAcross = screen.width() > screen.height();
    const double height = liesAcross ? rowHeight : 2 * rowHeight;
    // Upright at 375 x 812 the bar is 110 high and the buttons lie at y = 55 under the slider.
    // Across at 800 x 400 it is 55 high, each row is 400 wide and the buttons start at x = 400.
    const QRectF row(0, 0, screen.width() / (liesAcross ? 2 : 1), rowHeight);
    setFrame({0, screen.height() - height, screen.width(), height});
    sliderContainerView->setFrame(row);
    buttonsContainerView->setFrame(row.translated(liesAcross ? row.topRight() : row.bottomLeft()));
    // Picture and title name the orientation the button leads to, not the present one.
    rotateBtn->setImage(UIImage::imageNamed(liesAcross ? "to_ver_screen" : "to_hor_screen"));
    rotateBtn->setTitle(liesAcross ? "竖屏" : "横屏");
}

void ZQCartoonBottomToolBar::setIsNightMode(bool isNightMode) {
    nightModeBtn->setImage(UIImage::imageNamed(isNightMode ? "iPhone_bottom_sun" : "iPhone_bottom_moon"));
    nightModeBtn->setTitle(isNightMode ? "日间" : "夜间");
}

void ZQCartoonBottomToolBar::setProgress(int value, int total) {
    pageNumLabel->setHidden(total < 1);
    progressSlider->setEnabled(total > 0);
    // With no total yet the range still ends at 1, while the slider is disabled and the counter
    // hidden. The maximum goes before the value, because a slider that keeps its value within its
    // range, as UIKit's does, would cut a high page number to the old maximum.
    progressSlider->setMaximumValue(std::max(1, total));
    progressSlider->setValue(value);
    // Called directly so that the counter is right even if setting the value from code sends no
    // event.
    progressSliderValueChanged();
}

void ZQCartoonBottomToolBar::progressSliderValueChanged() {
    pageNumLabel->setText(QString("%1/%2").arg(sliderValue()).arg(int(progressSlider->maximumValue())));
}

#include "moc_ZQCartoonBottomToolBar.cpp"
