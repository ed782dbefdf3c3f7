#include "app/ZQ50API/Plan/TrainingLists.h"

#include "moc_TrainingLists.cpp"
