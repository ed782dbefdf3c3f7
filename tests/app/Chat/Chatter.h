#pragma once

#include "app/Services/Messages/ZQIMMsgManager.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIWindow.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

// Somebody else's phone at the relay. It confirms nothing by itself.
class OtherPhone : public Object, public MessagingDelegate {
    Q_OBJECT
public:
    AsyncTask<> signIn(StandIn& seller, qint64 person, const QString& password = {});
    AsyncTask<> send(qint64 to, const QVariant& zqim, const QString& id = {});
    QStringList contents() const;

    Messaging client;
    QList<ServiceMessage> received;
    bool isThrownOut = false;

    void didReceiveMessages(const QList<ServiceMessage>& messages) override { received += messages; }
    void didLoginFromOtherDevice() override { isThrownOut = true; }
};

// Somebody who chats.
struct Chatter : AppTest {
    static constexpr qint64 lin = standin::People::lin, zhou = standin::People::zhou,
                            shen = standin::People::shen, han = standin::People::han;

    static QString accountOf(qint64 person);
    void openChatWith(qint64 person);
    void openFromCentre(const QString& partner); // by the shelf's bell
    static void say(const QString& text);
    void comes(qint64 from, qint64 to, const QJsonValue& content, const QString& kind = "Text");
    Ref<OtherPhone> phoneOf(qint64 person);
    QJsonObject sharedBook() const;
    void shareBookFromItsPage(); // 西游记; up to the choice of the friend, or the login

    static ChatStore::ChatRows storedWith(qint64 person); // oldest first
    static QStringList contentsOf(const ChatStore::ChatRows& rows);
    static QStringList shown();
};
