#pragma once

#include "app/ZQ50API/PersonalInfo.h"

using UserInfoModel = ZQPersonalInfoModel;

// One gain of experience; with a year instead, a line that parts the records.
class ExperienceInfoModel : public ZQModel {
    Q_OBJECT
    FIELD(quint64, experienceId) // the cursor
    FIELD(qint64, experience)
    FIELD(QString, reason)
    FIELD(double, creationDate)             // in milliseconds since 1970
    JSON_FIELD(QString, mediaPacketId, "?") // of a gift of the user's
    JSON_FIELD(int, separateYear, "-")
};

// Actions that only earn experience answer with none of this.
class ExperienceInfoRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(qint64, level, "data.level?")
    JSON_FIELD(qint64, experience, "data.experience?")
    JSON_FIELD(qint64, levelBegin, "data.levelBegin?") // the experience at which this level began
    JSON_FIELD(qint64, levelEnd, "data.levelEnd?")
    JSON_FIELD(QList<Ref<ExperienceInfoModel>>, experienceList, "data.experienceList?")
};

namespace ZQ50API {
AsyncTask<Ref<ExperienceInfoRequest>> loadExperienceList(quint64 lastId, int pageSize); // 0: from the newest
// Any of "nickName", "introduct" and "custImg".
AsyncTask<Ref<ZQPersonalInfoRequest>> updatePersonalInfo(const QVariantMap& changes);
AsyncTask<Ref<ZQ50Request>> sendFeedback(const QString& content, const QString& requestId = {});
}
