/*
 * Fixture for the friend and gift tests: it brings a signed-in reader to the friend list by way of
 * the user centre, fills the phone's contacts and reads back what the app last sent.
 */
#pragma once

#include "app/Common/ZQGlobal.h"
#include "platform/core/Sandbox.h"
#include "standin/StandIn.h"
#include "standin/users/Users.h"
#include "tests/app/support/AppTest.h"

#include <QFile>

class FriendsTest : public AppTest {
public:
    static constexpr qint64 lin = standin::People::lin, zhou = standin::People::zhou;
    static constexpr auto hansPacket = "7001", linsPacket = "7002";

    void openFriendsOf(qint64 person) {
        signInAs(person);
        /* Both guides must count as seen before the page opens, or they would cover it and catch
           the tap. */
        ZQGlobal::setHasShowBookFriendGuideView(true);
        ZQGlobal::setHasShowUserCenterGuide(true);
        open("sb://UserCenter");
        tap("书友");
    }
    /* Returns void because ASSERT_TRUE needs that. The last contact has no numbers at all. */
    static void giveContacts() {
        QFile file(Sandbox::home() + "/contacts.json");
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(
            R"([{"familyName": "老", "givenName": "周", "phoneNumbers": ["010 8888 7777", "138-0000-1002"]},
                       {"givenName": "小苏", "phoneNumbers": ["+86 138 0000 1005"]},
                       {"givenName": "妈妈", "phoneNumbers": ["139-0000-1088"]}, {"givenName": "无号"}])");
    }
    /* Gives a null string when no such request was made. */
    QString sent(const QString& action, const QString& name) {
        const auto requests = seller.requests(action);
        return requests.isEmpty() ? QString() : requests.last().parameter(name);
    }
};
