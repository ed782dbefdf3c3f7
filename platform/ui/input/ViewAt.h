#pragma once

class QPointF;
class UIView;

UIView* viewOnScreenAt(const QPointF& point); // that a finger would touch there
