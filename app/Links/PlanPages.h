#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"

// What follows when the user has got into a plan: the parameter "fromType".
namespace JoinedPlan {
enum Way : quint64 {
    ToItsPage,     // and the pages on which it was chosen leave the stack
    BackToMark,    // the marked page gets it as "readingPlanModel"
    OnTopOfChoice, // its page, over the others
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
void openActivitiesPage(const QString& columnCode = {}); // the user's own unless a column is given
