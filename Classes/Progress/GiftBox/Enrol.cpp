/*
 * Has the gift boxes read at login and hands the map their model.
 */
#include "Progress/Enrol.h"

#include "App/Enrolment.h"
#include "Progress/GiftBox/GiftboxModel.h"

void enrolGiftBox() {
    enrolment().loginStep(LoginStep::GiftBox) = [] { GiftboxModel::getInstance()->parseLogin(); };
    mapEnrolment().giftBoxes = [] { return GiftboxModel::getInstance(); };
}
