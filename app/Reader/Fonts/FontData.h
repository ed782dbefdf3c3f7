#pragma once

#include "platform/services/SystemFonts.h"

// An OpenType file of these tables, unchanged and in their order.
QByteArray fontDataForTables(const QList<SystemFonts::Table>& tables);
