/*
 * Supplies the tests of notices with what other people do and with a view of what the reader's
 * phone shows. People act through the seller under their own id, whoever is signed in to the app,
 * and their letters wait until the relay delivers them. The remaining helpers read marks from the
 * visible cells, hand a push to the app or store a message directly.
 */
#include "tests/app/Notices/Notified.h"

#include "app/Common/Owner.h"
#include "app/Home/Centre/CentreCells.h"
#include "app/Services/Messages/ZQAPNSBusiness.h"
#include "app/Shared/Widgets/MessageEntryButton.h"
#include "platform/core/Now.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIApplicationDelegate.h"
#include "standin/bars/Bars.h"
#include "standin/users/Users.h"

// Waits until no letter to this person is left unconfirmed, so the app has to be signed in as that
// person. The interface is then given time to settle, or a check right after the call could still
// see the old rows.
void Notified::receiveAllAs(qint64 person) {
    seller.relay.deliver();
    EXPECT_TRUE(waitUntil([&] {
        return !seller.world().has("SELECT 1 FROM letters WHERE receiver = ? AND NOT isConfirmed",
                                   {standin::imAccountOf(person)});
    }));
    settle();
}

void Notified::fetchWholeLetterBox() {
    // Without the time of the last push the fetch isn't limited to what came after it.
    UserDefaults::standard().remove(Owner::key("lastPushModelTime"));
    ZQAPNSBusiness::fetchAPNSMsgs();
    settle();
}

void Notified::openCentre() {
    open("sb://BookShelf");
    tap("通知");
    see("通知列表");
}

bool Notified::shelfHasDot() { return first<MessageEntryButton>().hasDot(); }

// A cell counts as marked while its number is visible. Ordinary rows come first and chats after
// them, whatever their order on the screen.
QStringList Notified::markedRows() {
    QStringList titles;
    for (const auto* cell : all<ZQHomeNotificationCell>())
        if (!cell->numberLabel->isHidden()) titles << cell->titleLabel->text();
    for (const auto* cell : all<ZQHomeNotificationChatCell>())
        if (!cell->numberLabel->isHidden()) titles << cell->titleLabel->text();
    return titles;
}

void Notified::swipeAway(const Target& row) {
    // Waits for the row to be there, then drags 150 to the left at the height of its middle, which
    // uncovers the button tapped next.
    swipe({300, onScreen(see(row)).center().y()}, {-150, 0});
    tap("删除");
}

void Notified::tapPush(const QVariantMap& payload) {
    UIApplication& application = UIApplication::sharedApplication();
    // A push that arrives while an iOS app is inactive is taken as one the user tapped. The state
    // therefore has to change before the delegate is called and back afterwards.
    application.setApplicationState(UIApplication::Inactive);
    application.delegate()->didReceiveRemoteNotification(payload);
    application.setApplicationState(UIApplication::Active);
    settle();
}

void Notified::store(const QString& type, const QVariantMap& fields) {
    QVariantMap push{{"time", millisecondsSince1970()}};
    // Inserted after the default, so a time among the fields replaces the current one.
    push.insert(fields);
    HomeMsgStore::messagePushConfigureWithContent(push, type);
}

qint64 Notified::linPosts(const QString& title) {
    const QVariantMap post{
        {"barId", standin::Bars::redChamber}, {"title", title}, {"content", "读到第二十七回。"}};
    // Posted as lin no matter who is signed in. The id is read from the reply and would be 0 if
    // there were none.
    return seller.ask("publishArticle", post, lin).data.value("mediaDigestId").toString().toLongLong();
}

void Notified::answers(qint64 person, qint64 post, const QString& words) {
    const QVariantMap comment{{"targetId", post}, {"targetSource", 1000}, {"content", words}};
    // A comment and a praise with the same parameters, expected to be answered with the same
    // message. C++ leaves open which of the two is sent first.
    EXPECT_EQ(seller.ask("addComment", comment, person).message,
              seller.ask("praiseComment", comment, person).message);
}

void Notified::follows(qint64 person, qint64 followed) {
    // Both directions are cancelled first, so the request below is a new following whatever the
    // two had before.
    seller.ask("cancelBookFriend", {{"friendPubId", followed}}, person);
    seller.ask("cancelBookFriend", {{"friendPubId", person}}, followed);
    EXPECT_EQ(seller.ask("addBookFriend", {{"friendPubId", followed}}, person).code, 0);
}
