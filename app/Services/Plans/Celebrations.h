#pragma once

#include "app/Services/Plans/PlanProgress.h"

// When and how the end of a day's task, or of a whole training, is celebrated.
namespace Celebrations {
bool isDayDue(const ZQTrainingReadProgress& training); // done, really read, and not yet celebrated today
// For what a closed book has led to: whoever has opened another one reads that first, until he is back at the
// tabs.
void whenNobodyReads(const Block& celebrate);
void showDay(const ZQTrainingReadProgress& training);
void showTraining(const ZQTrainingReadProgress& training);
}
