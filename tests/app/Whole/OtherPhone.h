#pragma once

#include <QtGlobal>

class StandIn;

// What somebody does on another phone while this one shows a page: something of everything that a page may
// show.
void doOnOtherPhone(StandIn& seller, qint64 me);
