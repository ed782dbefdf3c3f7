#include "app/ZQFramework/Business/ZQBusiness.h"

#include "platform/core/Log.h"

ZQBusiness::~ZQBusiness() {
    LogVerbose("%1(%2)", className(), static_cast<const void*>(this));
    for (const QString& identifier : identifiers)
        ZQAPI::cancelWithIdentifier(identifier);
}

void ZQBusiness::setLastAsyncOperationID(const QString& identifier) {
    lastIdentifier = identifier;
    if (!identifier.isNull()) identifiers << identifier;
}

#include "moc_ZQBusiness.cpp"
