#pragma once

#include "app/ZQFramework/ComesLater.h"
#include "app/Common/UserInfo.h"
#include "app/Reader/ZQReadBook.h"

// How far the user has come with a plan, and with one of its books.
class ZQReadPlanProgress : public Object {
public:
    qint64 status = 0;
};

class ZQTrainingReadProgress : public Object {
public:
    qint64 planId = 0;
    qint64 trainingStatus = 0;
    qint64 hasFullAuthority = 0; // 1: the plan brings the whole book

    bool hasEnded() const { return trainingStatus == 2; } // finished, or left
};

// The user's reading plans.
namespace ZQReaderPlanManager {
inline bool syncReaderPlan() {
    if (UserInfo::isUserLogin()) comesLater("Reading plans");
    return false;
}

// Marks a book that is read for a training of one of the plans. Until there are plans, none is.
inline void existTrainingProgress(ZQReadBook& book) { book.isReadPlanTraining = false; }
inline Ref<ZQTrainingReadProgress> getTrainingProgress(const QString& /*bookId*/) { return nullptr; }
inline Ref<ZQTrainingReadProgress> searchDBTraining(const QString& /*bookId*/) { return nullptr; }
inline Ref<ZQReadPlanProgress> getReadingProgress(qint64 /*planId*/) { return nullptr; }
inline void updateReadPlanProgress(const ZQReadPlanProgress&) { comesLater("Reading plans"); }
}
