#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://Examples/ExamplePopupsController: an alert, a sheet and a panel. The parameter "shows" names one of
// them, which is then open from the start.
class ExamplePopupsController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(QString, shows)
public:
    Schemes schemes() const override { return {{"shows", {Scheme::Optional, "NSString"}}}; }
    void viewDidAppear(bool animated) override;

    Q_SLOT void showAlert();
    Q_SLOT void showSheet();
    Q_SLOT void showPanel();
};
