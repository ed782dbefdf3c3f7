#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// Where a bar will show its posts. Until then links to a bar end here, and it says that it can't yet.
class ZQBookBarViewController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(QString, barID)
public:
    Schemes schemes() const override { return {{"barID", {Scheme::Optional, "NSString"}}}; }
    void buildData() override;
};
