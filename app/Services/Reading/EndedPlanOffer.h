#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/core/Object.h"

// When its plan has ended, a book must be bought to be read on.
namespace EndedPlanOffer {
void show(const std::function<void()>& buy);
AsyncTask<> reloadCloudShelf(); // after the purchase
}
