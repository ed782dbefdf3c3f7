#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// One level of the region tree at a time; the model is its rows.
class AddressPickerBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(bool, lastComponent, setLastComponent) // the region that was asked for has no children
public:
    AsyncTask<> loadAddressInZone(const QString& regionId);
};
