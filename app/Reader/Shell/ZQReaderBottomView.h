#pragma once

#include "app/Reader/Settings/ZQSlider.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"

// The reader's bar at the foot of the screen: the slider, and below it the buttons that a book gets; the
// others are null.
class ZQReaderBottomView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<ZQSlider>, progressSlider)
    FIELD(Ref<UILabel>, caculatingTipLabel)
    FIELD(Ref<UIView>, buttonStrip)
    FIELD(Ref<UIView>, edgeView)

public:
    static constexpr double barHeight = 115;

    explicit ZQReaderBottomView(const QRectF& frame = {0, 0, 375, barHeight});

    Ref<UIButton> categoryBtn, settingBtn, commentBtn, nightModeBtn, ttsButton;

    void addButtonsForBook(const ZQEBook& book);
    void setIsNightMode(bool isNightMode); // the button names the other mode
    void setIsCounting(bool isCounting);   // a label takes the slider's place
};
