#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// The tags that the seller recommends for a new bar.
class TagBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QStringList, tags, setTags) // never set to none
    OBSERVED(Error, loadError, setLoadError)
public:
    void fetchTagList();
};
