/*
 * Builds the alert that explains activities, with a built-in text the caller may replace. Its look
 * is set through the configuration shared by alerts, which is changed only while this one is made.
 */
#include "app/ReadingActivity/Detail/RewardRulesAlert.h"

#include "app/ZQ50UI/Input/ZDAlertViewConfig.h"
#include "app/ZQFramework/Category/UIColorZQ.h"
#include "platform/ui/UIScreen.h"

namespace {
const QString builtInRewardRules =
    "读书活动是和书友们共同完成读书计划的全新活动。最终根据活动的完成度，您将会获得丰厚的奖励。\n"
    "1、怎么参加\n"
    "点击活动页下方“参加活动”即可参加，中途退出，将会失去奖励。参加的活动，可在“我的→读书活动”里查看。\n"
    "2、挑战活动\n"
    "每日和小伙伴一起按照任务读书，并分享您的感受，可以使读书更加有趣。活动完成度达70%以上，挑战即可成功！\n"
    "3、万岁，发奖励\n"
    "活动结束后，会将奖励直接打入您的Velmora账户内（可能会有延迟的情况，请耐心等待哦）。\n"
    "\n"
    "本活动最终解释权归Velmora所有";
}

Ref<ZDAlertView> makeRewardRulesAlert() {
    ZDAlertViewConfig& look = ZDAlertViewConfig::globalConfig();
    // A copy, not a reference, so the shared values can be put back at the end.
    const ZDAlertViewConfig usualLook = look;
    look.defaultTextOK = "确定";
    look.width = UIScreen::mainScreen().bounds().width() - 40;
    look.detailColor = UIColor::zqDarkGrayColor();

    const auto alert = ZDAlertView::withConfirmTitle("读书活动详细说明", builtInRewardRules);
    alert->buttons.first()->setCornerRadius(6);
    // Has to come before the look is restored: on a screen 375 wide, look.width is 335 here and
    // the margin 127.5.
    alert->setButtonMargin((look.width - 80) / 2);
    look = usualLook;
    return alert;
}
