#pragma once

#include "standin/core/Call.h"

namespace standin {
// Runs the action that the request names. Who gets no answer sends again: a request that carries a
// "requestId" is therefore one deed, however often and with whatever changes it comes. The same words get the
// first answer again; others take the place of what the first ones have made. Once that has been deleted, the
// deed has ended, and the request is a new one. An action tells what it makes by Call::make.
QJsonObject answerOnce(World& world, Call& call);
}
