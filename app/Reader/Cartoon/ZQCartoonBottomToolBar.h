#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UISlider.h"

// The comic reader's bar at the foot of the screen, with the counter above it: two rows, which stand side by
// side when the screen lies across.
class ZQCartoonBottomToolBar : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIView>, sliderContainerView)
    FIELD(Ref<UIButton>, prevChapterBtn)
    FIELD(Ref<UIButton>, nextChapterBtn)
    FIELD(Ref<UISlider>, progressSlider)
    FIELD(Ref<UIView>, buttonsContainerView)
    FIELD(Ref<UIButton>, categoryBtn)
    FIELD(Ref<UIButton>, settingsBtn)
    FIELD(Ref<UIButton>, rotateBtn)
    FIELD(Ref<UIButton>, nightModeBtn)
    FIELD(Ref<UILabel>, pageNumLabel)
public:
    ZQCartoonBottomToolBar();

    void placeIn(const QSizeF& screen);
    void setIsNightMode(bool isNightMode);  // the button shows the other mode
    void setProgress(int value, int total); // from 1; no total while that isn't known
    int sliderValue() const { return qRound(progressSlider->value()); }

private:
    Q_SLOT void progressSliderValueChanged();
};
