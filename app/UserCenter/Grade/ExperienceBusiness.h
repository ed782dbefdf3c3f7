#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// The user's gains of experience, year by year. The header's model is the last ExperienceInfoRequest.
class ExperienceBusiness : public ZQSupportPagingAndHeaderBusiness {
    Q_OBJECT
public:
    AsyncTask<> loadExperience(const QVariant& lastId);

private:
    int lastYear = 0; // of the rows so far
};
