#pragma once

#include "app/Discover/Shake/ShakeBusiness.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"

// The pop-up with what a draw has brought, where it is taken or given up.
class ZQShakeLuckyViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<ZQPersonShakeGiftModel>, giftModel) // set before it is shown
    FIELD(Ref<UIView>, luckyImageView)
    FIELD(Ref<UIButton>, getButton)
    FIELD(Ref<NSLayoutConstraint>, getButtonOffset) // from the middle
    FIELD(Ref<UIButton>, giveUpButton)
    FIELD(Ref<UIButton>, confirmButton)
public:
    std::function<void()> changeBoolBlock; // it closes
    std::function<void(bool newBells, int newEBooks)> changeStateNewBlock;

    void buildUI() override;

private:
    void letGiveUp(bool mayGiveUp);
    void leave();
    void addResultView();
    Q_SLOT void receive() { bingdingEBookOrBell(true); }
    Q_SLOT void giveUp() { bingdingEBookOrBell(false); }
    Q_SLOT void confirm();
    void bingdingEBookOrBell(bool receives);
    void announcePrize();
    void closeSoon();
    void dismissPopUpVC();
};
