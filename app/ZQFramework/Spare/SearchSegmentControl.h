#pragma once

#include "platform/ui/UIButton.h"

// Four titles side by side, of which one is chosen.
class SearchSegmentControl : public UIView {
    Q_OBJECT
    FIELD(Ref<UIButton>, button1)
    FIELD(Ref<UIButton>, button2)
    FIELD(Ref<UIButton>, button3)
    FIELD(Ref<UIButton>, button4)
    OBSERVED(int, selectedSegmentIndex, storeSelectedSegmentIndex)
public:
    static Ref<SearchSegmentControl> segmentControl();

    void setSelectedSegmentIndex(int index); // one without a button changes nothing
    Q_SLOT void buttonClicked(UIButton* button);

private:
    QPointer<UIButton> presentSelectedButton;
};
