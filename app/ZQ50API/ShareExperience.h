/*
 * Declares the call that reports a share, and its answer, whose two amounts stay text.
 */
#pragma once

#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// What a share has earned.
class ShareGiveExperienceRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, experience, "data.experience")
    JSON_FIELD(QString, integral, "data.integral")
};

namespace ZQ50API {
// The entries of experienceInfo travel together as one JSON text.
AsyncTask<Ref<ShareGiveExperienceRequest>> shareGiveExperience(const QString& actionTypeCode,
                                                               const QVariantList& experienceInfo);
}
