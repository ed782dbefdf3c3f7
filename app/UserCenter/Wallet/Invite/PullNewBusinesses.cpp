/*
 * Asks the server about the invitation campaign, and writes and reads the invitation text itself.
 * The campaign's texts arrive as JSON inside a block, whose line breaks are turned into a mark for
 * parsing and back again afterwards. Invitation::text and Invitation::inviterIn must agree on the
 * same marker.
 */
#include "app/UserCenter/Wallet/Invite/PullNewBusinesses.h"

#include "app/ZQ50API/Block.h"

#include <QJsonDocument>
#include <QRegularExpression>

AsyncTask<Ref<ActivityOfPullNewRequest>> ActivityInfoOfPullNewUserBusiness::checkPullNewUserActivityInfo() {
    return ask(ZQ50API::checkActivityInfoOfPullNewUser({}, "laxin_1002_ios"));
}

AsyncTask<ActivityInfoOfPullNewUserBusiness::Texts>
ActivityInfoOfPullNewUserBusiness::fetchPullNewUserActivityInfo() {
    return ask(ZQ50API::fetchPullNewUserActivityInfo()).then(this, [](const Ref<BlockRequest>& answer) {
        // JSON allows no bare line breaks within a string, so the parser would refuse the whole
        // block if they weren't replaced first.
        const auto json = QJsonDocument::fromJson(QString(answer->block).replace("\r\n", "<br>").toUtf8());
        if (!json.isObject()) return Texts();
        const Texts texts =
            ZQModel::modelWithDictionary<ActivityOfPullNewBlockModel>(json.toVariant().toMap());
        if (texts) convertReturnMark(*texts);
        return texts;
    });
}

AsyncTask<Ref<PrizeForPullNewRequest>>
ActivityInfoOfPullNewUserBusiness::receivePullNewActivityReward(const QString& activityId,
                                                                const QString& pubIdNum) {
    return ZQ50API::receivePullNewActivityReward(activityId, pubIdNum);
}

// Undoes the replacement made before parsing, in place, for the three texts that are shown.
void ActivityInfoOfPullNewUserBusiness::convertReturnMark(ActivityOfPullNewBlockModel& texts) {
    for (QString* text : {&texts.inviter, &texts.invitee, &texts.ruleDescription})
        text->replace("<br>", "\r\n");
}

QString Invitation::text(const QString& pubIdNum) {
    return QString("送你一份读书礼！复制这段话，打开应用即可领取。【好友邀请#%1】").arg(pubIdNum);
}

QString Invitation::inviterIn(const QString& text) {
    // "【好友邀请#12345】" anywhere in the text gives "12345". A number of 19 digits doesn't match, and
    // captured(1) is then empty.
    static const QRegularExpression marker("【好友邀请#([0-9]{1,18})】");
    return marker.match(text).captured(1);
}

#include "moc_PullNewBusinesses.cpp"
