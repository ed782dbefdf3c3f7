/*
 * Opens the login and settings pages for the tour and draws their states, including a refused
 * login and the question before signing out.
 */
#include "tests/app/support/Tour.h"

#include "app/Common/ZQGlobal.h"
#include "standin/users/People.h"

TOUR_STOP(ZQLoginController) {
    open("sb://UserCenter/ZQLoginController");
    draw();
    type("请输入账号", standin::credentialsOf(standin::People::lin).account);
    type("请输入密码", "forgotten");
    press(Qt::Key_Return);
    draw("refused");
}

TOUR_STOP(ZQSettingViewController) {
    signInAs(standin::People::lin);
    ZQGlobal::setHasShowUserCenterGuide(true);
    open("sb://UserCenter");
    draw("way");
    tap("设置");
    draw();
    tap("退出登录");
    draw("sign-out");
}
