#pragma once

#include "app/ReadingActivity/Detail/ExitActivityView.h"
#include "app/ZQ50API/Activity/Activitylist.h"
#include "app/ZQ50UI/Input/ZDAlertView.h"
#include "platform/core/AsyncTask.h"

class BasePostController;

// Joins and quits the activity of a page, which keeps it.
class ActivityMembership : public Object {
    Q_OBJECT
public:
    explicit ActivityMembership(BasePostController* page) : page(page) {}
    ~ActivityMembership() override;

    void join(const Ref<Activitylist>& activity); // its plan first, which may have to be bought
    void showExitMenu();
    Q_SIGNAL void changed();

private:
    enum Type { Quit, Join };

    AsyncTask<Ref<Activitylist>> whileOpen();
    AsyncTask<> getIntoPlan(const Ref<Activitylist>& activity);
    AsyncTask<> isJoinWithType(Type type);
    void tellRefusal(const Error& error);
    void confirmQuitting();

    BasePostController* page;
    Ref<ExitActivityView> exitView;
    Ref<ZDAlertView> exitAlertView;
};
