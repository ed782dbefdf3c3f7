#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"
#include "platform/ui/UIViewController.h"

// What follows when the user has got into a plan: the parameter "fromType".
namespace JoinedPlan {
enum Way : quint64 {
    ToItsPage,     // and the pages on which it was chosen leave the stack
    BackToMark,    // the marked page gets it as "readingPlanModel"
    OnTopOfChoice, // its page, over the lists in which it was chosen
    Nowhere
};
}

void openPlanPage(qint64 planId); // of a plan that the user is in

// A plan to be joined.
struct PlanOffer {
    qint64 id = 0;
    QString name = {};
    JoinedPlan::Way afterwards = JoinedPlan::ToItsPage;
};
void openPlanOffer(const PlanOffer& plan);
void openPlanChoice(quint64 afterwards = JoinedPlan::ToItsPage); // by interests

void openOwnPlansPage();
AsyncTask<Ref<PlanDetail>> pickPlan();                   // one of the user's own that has not ended
void openActivitiesPage(const QString& columnCode = {}); // the user's own unless a column is given
Ref<UIViewController> activityPage(); // a BasePostController, to be filled and shown by the page of posts

// The task of a day in a training has been done.
struct DoneDay {
    qint64 trainingId = 0;
    qint64 mediaId = 0;
    quint64 lastSynTime = 0;
    QString title = {};
    QString coverPic = {};
    float shareOfBook = 0;
    float shareOfDay = 0;
    quint64 readTime = 0; // milliseconds
    double wordCount = 0;
};
void openDayCelebration(const DoneDay& day);
void openTrainingCelebration(qint64 trainingId, qint64 mediaId, quint64 lastSynTime); // it is finished
