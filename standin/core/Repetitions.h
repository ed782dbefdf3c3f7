#pragma once

#include "standin/core/Call.h"

namespace standin {
// Runs the action that the request names. One that carries a "requestId" runs once: its repetition gets the
// same answer again.
QJsonObject answerOnce(World& world, Call& call);
}
