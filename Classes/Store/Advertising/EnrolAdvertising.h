/*
 * Declares the function that puts advertising into the shared tables.
 */
#pragma once

void enrolAdvertising();
