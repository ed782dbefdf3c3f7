#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

class UIViewController;
class ZQTrainingReadProgress;

// Whether a book of a reading plan may be read.
namespace PlanRight {
enum Verdict { InNoPlan, MayRead, PlanHasEnded, PlanNotBought };

Verdict verdictFor(const ZQEBook& book);
Verdict verdictInTraining(const ZQEBook& book, const ZQTrainingReadProgress& training, bool isInUsersPlans);
bool isLeftBehind(const ZQEBook& book); // whole on the shelf, but must be bought now that its plan is over
bool isBought(const ZQEBook& book);     // by its row on the cloud shelf
bool onlyLends(const ZQEBook& book);    // neither bought nor received: it goes with the plan
bool bringsWhole(const ZQEBook& book);  // now, where only a sample is here

// Offers the book of an ended plan.
void tellWhyNot(const Ref<ZQEBook>& book, UIViewController* page);
}
