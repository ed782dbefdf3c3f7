#pragma once

#include "app/ZQ50API/CustAddress.h"

// What the user must mend before an address can be saved; null when nothing.
QString complaintAbout(const Address& address);
