#pragma once

#include "app/Services/Plans/PlanProgress.h"

// When and how the end of a day's task, or of a whole training, is celebrated.
namespace Celebrations {
bool isDayDue(const ZQTrainingReadProgress& training); // done, really read, and not yet celebrated today
// For what a closed book has led to: whoever has opened another one reads that first, until he is back at the
// tabs.
void whenNobodyReads(const Block& celebrate);
// These open the celebration later, of the training as it is now.
Block ofDay(const ZQTrainingReadProgress& training);
Block ofTraining(const ZQTrainingReadProgress& training);
}
