#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://Examples/ExampleHUDController: what can be told in passing. The parameter "shows" names one of
// "result", "loading", "tip" and "longTip", which is then there from the start.
class ExampleHUDController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(QString, shows)
public:
    Schemes schemes() const override { return {{"shows", {Scheme::Optional, "NSString"}}}; }
    void viewDidAppear(bool animated) override;

    Q_SLOT void showResult();
    Q_SLOT void showLoading();
    Q_SLOT void showTip();
    Q_SLOT void showLongTip();
};
