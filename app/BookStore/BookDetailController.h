#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// Where the store will show a book. Until then links to a book end here, and it says that it can't yet.
class BookDetailController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(QString, saleOrProductID)
    FIELD(QString, mediaID)
    FIELD(int, bookType)
public:
    Schemes schemes() const override;
    void buildData() override;
};
