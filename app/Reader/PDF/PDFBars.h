#pragma once

#include "app/Reader/Settings/ZQSlider.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"

// All that lies over the pages of a PDF: the veil that dims them, and the bars, which are hidden at first.
// Touches beside the bars go through to the pages.
class PDFBars : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIView>, brightnessMaskView)
    FIELD(Ref<UIView>, topToolBarPanel)
    FIELD(Ref<UIButton>, backButton)
    FIELD(Ref<UIButton>, outlineButton)
    FIELD(Ref<UIView>, bottomToolBar)
    FIELD(Ref<ZQReadingProgressSlider>, readingProgressSlider)
    FIELD(Ref<UIView>, pageNumberPanel)
    FIELD(Ref<UILabel>, currentPageNumberLabel)
    FIELD(Ref<UILabel>, totalPageNumberLabel)
    FIELD(Ref<UIView>, brightnessToolBar)
    FIELD(Ref<UISlider>, brightnessSlider)
public:
    explicit PDFBars(const QRectF& frame = {0, 0, 375, 667});

    bool areShown() const { return shown; }
    void showBars();
    void hideBars(bool animated);
    Q_SIGNAL void shownChanged();

    void showPage(int number, int count); // from 0
    Q_SIGNAL void progressChosen(double fraction);

    UIView* hitTest(const QPointF& point, const UIEvent* event = nullptr) override;

private:
    Q_SLOT void onClick_brightnessButton();
    Q_SLOT void handleBrightnessSlider();
    Q_SLOT void handleReadingProgressSlider() { emit progressChosen(sliderFraction()); }
    void handleSlidingProgressSlider();
    double sliderFraction() const;
    void dressSliders();

    bool shown = false;
    int pageNumber = 0;
    int pageCount = 0;
};
