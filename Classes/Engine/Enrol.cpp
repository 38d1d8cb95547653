/*
 * Lets others register grid animations through the enrolment table; whether a file loaded is not
 * reported.
 */
#include "Engine/Enrol.h"

#include "App/Enrolment.h"
#include "Engine/GridAnimationManager.h"

void enrolEngine() {
    enrolment().addGridAnimation = [](const std::string &name, const std::string &file) {
        GridAnimationManager::instance()->addGridAnimationInfo(name, file);
    };
}
