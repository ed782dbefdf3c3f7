#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/core/Object.h"

class ZQActivity;
class ZQActivityRequest;

// The rewards that are open to the user: each is offered in a pop-up, and kept as a system message.
namespace ZQActivityHandler {
void checkIfHasActivity();
void finishedCheckActivity(const Ref<ZQActivityRequest>& answer);
void showAlertViewWithActivities(const QList<Ref<ZQActivity>>& activities);
AsyncTask<> receiveActivityReward(const Ref<ZQActivity>& activity);
void saveActivityToLocalDatabase(const ZQActivity& activity); // once
}
