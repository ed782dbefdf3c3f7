/*
 * Signs a person in by two ways: signInAs calls the account service directly, while
 * signInOverThePage types and taps on the login page that is on top. Both take the account and
 * password from standin::credentialsOf.
 */
#include "tests/app/support/SignIn.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Account/ZQLoginBusiness.h"
#include "app/UserCenter/Login/ZQLoginController.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/Eyes.h"

void AppTest::signInAs(qint64 person) {
    launchUnlessAlone();
    tellStep(QString("sign in as %1").arg(person));
    const auto [account, password] = standin::credentialsOf(person);
    ended(ZQLoginBusiness::signIn(account, password));
    settle();
    // Asked only after settle(), so that what the sign-in has set off is done by then.
    if (!UserInfo::isUserLogin()) giveUp("Nobody is signed in");
}

void signInOverThePage(qint64 person) {
    const auto [account, password] = standin::credentialsOf(person);
    auto& page = AppTest::top<ZQLoginController>();
    AppTest::type(page.accountField, account);
    AppTest::type(page.passwordField, password);
    AppTest::tap(page.loginButton);
    AppTest::seeGo("欢迎回来");
}
