#include "app/Common/UserInfo.h"
#include "standin/StandIn.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/Eyes.h"

void AppTest::signInAs(qint64 person) {
    launchUnlessAlone();
    tellStep(QString("sign in as %1").arg(person));
    const auto account = make<UserInfo>();
    account->displayId = account->userPubId = QString::number(person);
    account->token = seller.tokenOf(person);
    account->loginDate = QDateTime::currentSecsSinceEpoch();
    UserInfo::userLogout();
    settle();
    UserInfo::dbSaveUserinfo(*account);
    UserInfo::userLogin();
    settle();
    if (!UserInfo::isUserLogin()) giveUp("Nobody is signed in");
}
