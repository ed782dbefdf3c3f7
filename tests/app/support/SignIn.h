#pragma once

#include <QtGlobal>

// By hand, on the login page that has opened over what somebody was doing.
void signInOverThePage(qint64 person);
