#pragma once

#include "app/ZQ50API/Bar/BarSquare.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// What the two pages of the square show; each has an object of its own.
class BarSquareBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QList<Ref<ZQModel>>, squareModels, setSquareModels) // modules of tags, and of bars
    OBSERVED(CellViewModels, hotPostDataArray, setHotPostDataArray)
public:
    AsyncTask<> loadSquare(); // one without modules gives the error emptyResult
    AsyncTask<> loadHotPosts();
};
