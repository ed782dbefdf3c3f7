/*
 * Reports a finished share to the server and brings back what it earned.
 */
#include "app/ZQ50API/ShareExperience.h"

#include "app/ZQFramework/Network/ZQAPI.h"
#include "platform/ui/input/ByHand.h"

#include <QJsonDocument>

AsyncTask<Ref<ShareGiveExperienceRequest>> ZQ50API::shareGiveExperience(const QString& actionTypeCode,
                                                                        const QVariantList& experienceInfo) {
    // It has a name so that it lasts until the function returns and covers the start of the
    // request; a temporary would end at once.
    const ByHand byHand(false); // the sharing has succeeded
    const QString info = QJsonDocument::fromVariant(experienceInfo).toJson();
    return ZQAPI::get<ShareGiveExperienceRequest>(
        "shareGiveExperience", {{"actionTypeCode", actionTypeCode}, {"experienceInfo", info}});
}

#include "moc_ShareExperience.cpp"
