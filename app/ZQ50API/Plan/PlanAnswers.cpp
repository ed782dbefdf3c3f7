#include "app/ZQ50API/Plan/PlanAnswers.h"

#include "moc_PlanAnswers.cpp"
