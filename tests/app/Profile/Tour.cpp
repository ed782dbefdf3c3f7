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
}

TOUR_STOP(ZQFeedbackViewController) {
    open("sb://UserCenter/ZQFeedbackViewController");
    draw();
}

TOUR_STOP(ZQMyGradeViewController) {
    signInAs(standin::People::lin);
    open("sb://UserCenter_Manage/ZQMyGradeViewController");
    draw();
}

TOUR_STOP(ZQBigDataH5ViewController) {
    signInAs(standin::People::lin);
    open("code://ZQBigDataH5ViewController",
         {{"pageTitle", "阅历数据"}, {"pageURL", "media/h5/zqreader50/yueli2016/yueli2016.html"}});
    draw();
}
