#pragma once

#include "app/ZQ50UI/Widgets/ZQShareSearchMaskView.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/popover/PopoverController.h"

// The search page's bar: in front of the field stands the kind that is searched for, which opens a picker.
class ZQBookSearchMaskView : public ZQShareSearchMaskView {
    Q_OBJECT
    FIELD(Ref<UIView>, bookTypeView)
    FIELD(Ref<UILabel>, lblBookType)
    FIELD(int, lastSelectTag)
public:
    static Ref<ZQBookSearchMaskView> maskView();

    std::function<void(int kind)> selectSearchTypeBlock;

    void configTypeIndex(int kind);
    Q_SLOT void openPicker();

private:
    void makePopover();

    Ref<PopoverController> popoverController;
};
