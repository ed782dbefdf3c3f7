/*
 * Declares the sign-in page, which keeps its own two business objects for as long as it lives.
 */
#pragma once

#include "app/UserCenter/PersonalInfo/ZQPersonalInfoBusiness.h"
#include "app/UserCenter/Sign/ZQSigninBusiness.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UISwitch.h"

// sb://SignEveryDay/SignEveryDayController: the days in a row, today's button, and the reminder.
class SignEveryDayController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<UILabel>, daysLabel)
    FIELD(Ref<UILabel>, pointsLabel)
    FIELD(QList<Ref<UIImageView>>, dayMarks) // a week
    FIELD(Ref<UIButton>, signButton)
    FIELD(Ref<UISwitch>, reminderSwitch)
public:
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    // The cursor is ignored: each call loads the state and the points from the start.
    void loadData(const QVariant& cursor) override;

    Q_SLOT void signin();
    Q_SLOT void switchReminder();

private:
    void showState();
    // When hasSignedToday is true, days already includes today; the marks are counted differently
    // for the two cases.
    void showDays(qint64 days, bool hasSignedToday, const QString& buttonTitle);
    void loadPoints();

    const Ref<ZQSigninBusiness> signinBusiness = make<ZQSigninBusiness>();
    const Ref<ZQPersonalInfoBusiness> infoBusiness = make<ZQPersonalInfoBusiness>();
};
