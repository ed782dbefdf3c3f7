/*
 * Fetches pushed letters, files them with the notification centre's messages and remembers how far
 * it has read. fetchAPNSMsgs asks from the stored cursor, takeLetters stores what came, and
 * messageAbout translates the keys of a target into those of a message.
 */
#include "app/Services/Messages/ZQAPNSBusiness.h"

#include "app/Common/Owner.h"
#include "app/Services/Messages/Notifications.h"
#include "app/Services/Messages/Store/HomeMsgStore.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"

namespace {
QString letterBoxCursorKey() { return Owner::key("lastPushModelTime"); }

void storeLetter(const ZQAPNSModel& letter) {
    // The target inside the custom content gives type, ids and icon; the letter itself adds title,
    // text, time and plan.
    QVariantMap message = ZQAPNSBusiness::messageAbout(MessageFormat::objectOf(letter.customContent));
    message.insert({{"title", letter.title},
                    {"description", letter.descriptionCustom},
                    {"time", letter.time},
                    {"content", letter.customContent},
                    {"planId", letter.planId}});
    HomeMsgStore::messagePushConfigureWithContent(message, message["type"].toString());
}

void takeLetters(const QList<Ref<ZQAPNSModel>>& letters) {
    for (const Ref<ZQAPNSModel>& letter : letters)
        storeLetter(*letter);
    // The list must not be empty, as first() is read below; fetchAPNSMsgs sees to that.
    ZQAPNSBusiness::shareInstance().setPushMsgs(letters);
    // The cursor moves after the letters have been stored, so a run that ends in between asks for
    // them again. A time of 0 leaves the old cursor in place.
    if (const quint64 time = letters.first()->time) UserDefaults::standard().set(letterBoxCursorKey(), time);
    NotificationCenter::shared().post(ZQReceivePushNotification);
}
}

ZQAPNSBusiness& ZQAPNSBusiness::shareInstance() {
    static ZQAPNSBusiness* const shared = ::new ZQAPNSBusiness;
    return *shared;
}

QVariantMap ZQAPNSBusiness::messageAbout(const QVariantMap& target) {
    // The two columns of articles are known by two names each.
    static const QVariantMap otherNames{{"fanpian", "leafturn"}, {"qiangxiandu", "firstbite"}};
    // "fanpian" becomes "leafturn", while a type without a second name stays as it is.
    return {{"type", otherNames.value(target["type"].toString(), target["type"])},
            {"msgId", target.value("id", "")},
            {"icon", target.value("img", "")},
            {"subId", target.value("subId", "")}};
}

void ZQAPNSBusiness::fetchAPNSMsgs() {
    const QVariant cursor = UserDefaults::standard().object(letterBoxCursorKey());
    // Without a cursor it asks for 5 letters, otherwise for up to 50 from the cursor on.
    const auto request = ZQ50API::fetchAPNSNotifications(cursor, cursor.isValid() ? 50 : 5);
    request.then(nullptr, [user = Owner::current()](const Ref<ZQAPNSRequest>& answer) {
        if (user != Owner::current()) return fetchAPNSMsgs(); // those were another's letters
        constexpr qsizetype most = 500; // thousands, which nobody has asked for, would freeze the window
        if (!answer->pushModels.isEmpty()) takeLetters(answer->pushModels.mid(0, most));
    });
}

#include "moc_ZQAPNSBusiness.cpp"
