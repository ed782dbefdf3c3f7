#pragma once

#include "app/ZQ50API/Shelf/CloudBooks.h"

// The user's loans as the server has them. The shelf takes over those that have been renewed meanwhile.
AsyncTask<QList<Ref<ZQCloudBorrowBook>>> loadLoans();
