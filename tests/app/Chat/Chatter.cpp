/*
 * Gives the chat tests their hands: one part plays another person's phone with its own client at
 * the relay, the other drives the app's pages and puts messages into the server's database. The
 * tests then compare what the other phone received with the rows that are stored and shown in the
 * app. A person must have signed in to the app before messages are sent to them through comes(),
 * as that waits for their confirmation.
 */
#include "tests/app/Chat/Chatter.h"

#include "app/IM/Chat/ZQChatViewController.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "standin/books/Books.h"
#include "standin/messaging/Custom.h"
#include "standin/users/Users.h"

AsyncTask<> OtherPhone::signIn(StandIn& seller, qint64 person, const QString& password) {
    client.delegate = this;
    client.start("127.0.0.1:" + QString::number(seller.relay.port()), {}, {});
    return client.signIn(standin::imAccountOf(person),
                         password.isEmpty() ? standin::imPasswordOf(seller.world(), person) : password);
}

// Passing the same id twice sends the same message again, which is how a repeated delivery is
// played.
AsyncTask<> OtherPhone::send(qint64 to, const QVariant& zqim, const QString& id) {
    return client.send({id, "velmora", standin::imAccountOf(to), "alert", {{"zqim", zqim}}});
}

QStringList OtherPhone::contents() const {
    QStringList all;
    for (const ServiceMessage& message : received)
        all << MessageFormat::decode(message)["content"].toString();
    return all;
}

QString Chatter::accountOf(qint64 person) { return standin::imAccountOf(person); }

void Chatter::openChatWith(qint64 person) {
    const standin::Row row = seller.world().get("users", person);
    open("xib://ZQChatViewController",
         {{"imAccount", accountOf(person)},
          {"nickName", row.text("nickName")},
          {"custImg", row.text("avatar").replace(standin::served("/"), seller.address("/"))},
          {"custId", standin::pubId(person)},
          {"channelOwner", 0}});
}

void Chatter::openFromCentre(const QString& partner) {
    open("sb://BookShelf");
    tap("通知");
    tap(partner);
}

void Chatter::say(const QString& text) {
    type(top<ZQChatViewController>().inputBar->editor, text);
    press(Qt::Key_Return);
    settle();
}

void Chatter::comes(qint64 from, qint64 to, const QJsonValue& content, const QString& kind) {
    standin::sendChat(seller.world(), from, to, content, kind);
    seller.relay.deliver();
    // Waits until no letter to the receiver is left unconfirmed, earlier ones included. An
    // OtherPhone confirms nothing by itself, so waiting for a receiver who has no other phone
    // would fail.
    EXPECT_TRUE(waitUntil([&] {
        return !seller.world().has("SELECT 1 FROM letters WHERE receiver = ? AND NOT isConfirmed",
                                   {accountOf(to)});
    }));
    settle();
}

Ref<OtherPhone> Chatter::phoneOf(qint64 person) {
    // The caller has to hold on to the phone for as long as it should stay signed in.
    const auto phone = make<OtherPhone>();
    EXPECT_TRUE(ended(phone->signIn(seller, person)).succeeded());
    return phone;
}

QJsonObject Chatter::sharedBook() const {
    const QString id = QString::number(standin::Books::journeyWest);
    return {{"shareType", 0},
            {"title", "西游记"},
            {"shareContent", "一只石猴，一路向西，九九八十一难。小时候看热闹，长大了再读，处处是人情。"},
            {"imageUrl", standin::coverOf(seller.world().get("books", standin::Books::journeyWest))},
            {"params", QString(R"({"saleId": "%1", "mediaId": "%1", "bookType": 2})").arg(id)}};
}

void Chatter::shareBookFromItsPage() {
    const QString id = QString::number(standin::Books::journeyWest);
    open("sb://BookStore/BookDetailController", {{"mediaID", id}, {"saleOrProductID", id}, {"bookType", 2}});
    tap("分享");
    tap("分享到书友");
}

ChatStore::ChatRows Chatter::storedWith(qint64 person) {
    return ChatStore::messagesAfter(accountOf(person), 0);
}

QStringList Chatter::contentsOf(const ChatStore::ChatRows& rows) {
    QStringList all;
    for (const auto& row : rows)
        all << row->content;
    return all;
}

QStringList Chatter::shown() { return contentsOf(top<ZQChatViewController>().messagesArray()); }

#include "moc_Chatter.cpp"
