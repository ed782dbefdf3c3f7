/*
 * Leads the app to pages of the user's area and draws each in the states worth looking at, such as
 * before and after signing in for the day. A stop puts the app into its state by itself, with
 * signInAs where the page needs a user, and later draws on the same page carry a name to tell them
 * apart.
 */
#include "tests/app/support/Tour.h"

#include "app/UserCenter/Sign/SignLocalNotification.h"
#include "standin/users/People.h"

TOUR_STOP(SignEveryDayController) {
    signInAs(standin::People::lin);
    open("sb://SignEveryDay/SignEveryDayController");
    draw();
    tap("签到领8积分");
    pass(4);
    SignLocalNotification::shareInstance().showSignLocalNotification();
    settle();
    draw("signed");
}

TOUR_STOP(ZQPersonalInfoController) {
    signInAs(standin::People::lin);
    open("sb://UserCenter/ZQPersonalInfoController");
    draw();
    tap("昵称");
    draw("nickname");
    tap("取消");
    for (const char* row : {"昵称", "简介"}) {
        tap(row);
        press(Qt::Key_A, Qt::ControlModifier);
        // The second text has 10 characters and is repeated to 50, to show how the rows cope with
        // long values.
        type(row == QString("昵称") ? "万里长江边上的一个读书人"
                                    : QString("江流天地外山色有无中").repeated(5));
        tap("保存");
        pass(4);
    }
    draw("long");
}

TOUR_STOP(ZQFeedbackViewController) {
    open("sb://UserCenter/ZQFeedbackViewController");
    draw();
}

TOUR_STOP(ZQMyGradeViewController) {
    signInAs(standin::People::lin);
    open("sb://UserCenter_Manage/ZQMyGradeViewController");
    draw();
    scrollToEnd();
    draw("end");
}

TOUR_STOP(GuestsPages) {
    // Nobody is signed in here, and the last part of each link names its drawing.
    for (const char* link :
         {"sb://SignEveryDay/SignEveryDayController", "sb://UserCenter_Manage/ZQMyGradeViewController",
          "sb://MyBook/MyMonthlyChannelController", "sb://MyBook/BuyVipController"}) {
        open(link);
        draw(QString(link).section('/', -1));
        goBack();
    }
}

TOUR_STOP(ZQBigDataH5ViewController) {
    signInAs(standin::People::lin);
    open("code://ZQBigDataH5ViewController",
         {{"pageTitle", "阅历数据"}, {"pageURL", "media/h5/zqreader50/yueli2016/yueli2016.html"}});
    draw();
}
