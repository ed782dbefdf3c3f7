/*
 * Declares a panel that reports brightness and scroll direction by signals and leaves it to its
 * owner to apply them.
 */
#pragma once

#include "app/Reader/Settings/BrightnessPanelController.h"

// The comic reader's settings: brightness, and which way the pages scroll.
class ZQCartoonSettingViewController : public BrightnessPanelController {
    Q_OBJECT
    FIELD(Ref<UIButton>, verticalScrollBtn)
    FIELD(Ref<UIButton>, horizonScrollBtn)
public:
    void setScrollHorizonal(bool isHorizontal, bool allowsHorizontal);

    Q_SIGNAL void brightnessChosen(double brightness, bool isSystemBrightness);
    Q_SIGNAL void directionChosen(bool isHorizontal);

private:
    Q_SLOT void verticalScrollBtnClicked() { choose(false); }
    Q_SLOT void horizonScrollBtnClicked() { choose(true); }
    void choose(bool isHorizontal);
    void brightNessChanged(double value, bool isSystem) override { emit brightnessChosen(value, isSystem); }

    // Kept from the last setScrollHorizonal call, because a tap brings only the direction and
    // choose has to set both buttons again.
    bool mayScrollHorizontally = true;
};
