/*
 * Flips each switch of the settings page in one run of the app and expects the values on the page
 * in the next.
 */
#include "app/Common/ZQGlobal.h"
#include "app/UserCenter/Settings/ZQSettingViewController.h"
#include "tests/app/support/AppTest.h"

using Settings = AppTest;

TEST_F(Settings, EverySwitchSurvivesARestart) {
    const QString link = "sb://UserCenter/ZQSettingViewController";
    // The order must match the switches on the page, because the same index is used for both.
    const auto stored = [] {
        return QList{ZQGlobal::isAutoBuyEnabled(), ZQGlobal::isAutoSyncOn(), ZQGlobal::isOnlySyncInWifi(),
                     ZQGlobal::isPermitUseMobileData(), ZQGlobal::isPermitDownloadCartoonInMobile()};
    };
    life([&] {
        open(link);
        dontSee("退出登录"); // for a guest
        ZQGlobal::setNoWarningForDownloadCartoonInMobile(true);
        // Comparing the whole list shows that a switch changes its own value and no other.
        for (const int index : {4, 3, 2, 1, 0}) {
            QList<bool> expected = stored();
            expected[index] = !expected[index];
            tap(all<UISwitch>()[index]);
            EXPECT_EQ(stored(), expected);
        }
        EXPECT_FALSE(ZQGlobal::isNoWarningForDownloadCartoonInMobile());
    });
    life([&] {
        open(link);
        QList<bool> shown;
        for (const UISwitch* each : all<UISwitch>())
            shown << each->isOn();
        // These are the values after one flip each, so they must not equal the defaults.
        EXPECT_EQ(shown, (QList{false, false, false, true, true}));
        ZQGlobal::setHasShowSearchBarGuideView(true);
        tap("重置新手引导");
        EXPECT_FALSE(ZQGlobal::hasShowSearchBarGuideView());
    });
}
