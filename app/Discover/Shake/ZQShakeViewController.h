#pragma once

#include "app/Discover/Shake/ZQShakeLuckyViewController.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// code://ZQShakeViewController: a shake of the phone draws a prize, a few times a day.
class ZQShakeViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<UIImageView>, prayImageView)
    FIELD(Ref<UIImageView>, phoneImageView)
    FIELD(Ref<UIButton>, backButton)
    FIELD(Ref<UIButton>, soundButton)
    FIELD(Ref<UILabel>, numberLabel) // of the draws that are left
    FIELD(Ref<UILabel>, shakeNewBookNumLabel)
    FIELD(Ref<UIImageView>, newImageView) // bells were won
public:
    ~ZQShakeViewController() override;

    void buildUI() override;
    void loadData(const QVariant&) override { requestSurplusShakeNumber(); }
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    bool prefersStatusBarHidden() override { return true; }
    bool navigationControllerShouldPop(UINavigationController*) override { return !isShaking; }
    UIView* navigationBarBackground() override { return nullptr; }

    bool canBecomeFirstResponder() const override { return true; }
    void motionBegan() override;

private:
    void rockPhone();
    void showMarks();
    void showSoundButton();
    AsyncTask<> requestSurplusShakeNumber();
    void takeDrawsLeft(const RawAnswer& answer);
    void takeDraw(const AsyncTask<RawAnswer>& draw);
    void setRattling(bool rattles);
    void setShaking(bool shakes); // from the shake until its outcome is there
    void showLuckyViewControllerWithModel(const Ref<ZQPersonShakeGiftModel>& prize);
    void showPrize();

    Q_SLOT void shakeByTap() { motionBegan(); } // on a desk nobody shakes the screen
    Q_SLOT void offSoundAction();
    Q_SLOT void shareActioin();
    Q_SLOT void jumpToEBookViewAction();
    Q_SLOT void jumpToBellViewAction();
    Q_SLOT void backToSuperView();

    const Ref<ShakeBusiness> lottery = make<ShakeBusiness>();
    std::optional<int> canShakeNum;            // once it is known
    Ref<ZQShakeLuckyViewController> prizePage; // until it has been answered
    bool isShaking = false;
    bool isRattling = false;
};
