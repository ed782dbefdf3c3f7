/*
 * Loads the experience records page by page, changes the user's own profile and sends feedback.
 */
#include "app/ZQ50API/People/Profile.h"

#include "app/ZQFramework/Network/RequestIds.h"

AsyncTask<Ref<ExperienceInfoRequest>> ZQ50API::loadExperienceList(quint64 lastId, int pageSize) {
    return ZQAPI::get<ExperienceInfoRequest>("getExperienceList",
                                             {{"lastId", lastId}, {"pageSize", pageSize}});
}

// The answer has the same type as that of fetchPersonalInfo, so the user's data is read from
// "data.userInfo" in both cases.
AsyncTask<Ref<ZQPersonalInfoRequest>> ZQ50API::updatePersonalInfo(const QVariantMap& changes) {
    return ZQAPI::postWithParam<ZQPersonalInfoRequest>(
        ZQNetworkParam::paramForAPI("updateUser", {}, changes));
}

// An omitted requestId is still put into the map, as an empty string, before withRequestId gets
// it.
AsyncTask<Ref<ZQ50Request>> ZQ50API::sendFeedback(const QString& content, const QString& requestId) {
    return ZQAPI::post<ZQ50Request>("addFeedback",
                                    withRequestId({{"content", content}, {"requestId", requestId}}));
}

#include "moc_Profile.cpp"
