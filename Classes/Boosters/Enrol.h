#pragma once

void enrolBoosters(); // fills in this package's rows of Scene/SceneEnrolment.h
