/*
 * Holds the texts under which events, parameters and user properties leave the program, grouped in
 * one namespace for each receiver or purpose. The text is what counts outside: a changed one
 * starts a new series there, while an identifier can be renamed freely. The same identifier stands
 * for different texts, so it needs its namespace: PURCHASE exists in five of them, and a using
 * directive for two would make it ambiguous. These are plain pointers, so compare them as text and
 * not with ==.
 */
#pragma once

// Names of events, parameters and user properties as those who count them know them: all that the services ask for, and
// what is sent from several places. An event of one screen alone has its name there, where it happens.
namespace analytics::Constants {

// A plain event name, apart from the counter AEO_Events::SESSION, whose text is "AEO_SESS".
inline constexpr const char* SESSION_EVENT = "session";
inline constexpr const char* ACCOUNT_DELETION = "account_deletion";
// With the level's number behind them, for the first five levels.
inline constexpr const char* ENTER_LEVEL = "enter_level";
// Goes with "enter_level": the two must treat the level's number alike, or entering and clearing
// can't be set against each other.
inline constexpr const char* CLEARED_LEVEL = "cleared_level";
// The bound for both events above, a number for the program and not a name that is sent. A higher
// one brings new event names into being, one for each level and event.
inline constexpr int MAX_FUNNEL_LEVEL = 5;

// User properties, and keys of the event log.
inline constexpr const char* AGREED_AD_TARGETING = "agreed_ad_targeting";
// Separate from the agreement on ad targeting, as a player can give one without the other.
inline constexpr const char* AGREED_TOS = "agreed_tos";
inline constexpr const char* VID = "vid";  // the device
// Stays as it is when the game is updated, while "v" follows the update. The crash reports use
// "iv" and "it" too, but CrashlyticsInitializer.cpp has them as literals, so a change here does
// not reach them.
inline constexpr const char* IV = "iv";    // the version that was installed
inline constexpr const char* IT = "it";    // when
inline constexpr const char* V = "v";      // the version that runs

// Counters, which are also told of under these names with the threshold that they reached.
namespace AEO_Events {
// The text does not resemble the identifier, so search for both when tracing this one. PLAY_TIME
// below is a counter of its own with its own text.
inline constexpr const char* FIRSTDAY_PLAY_TIME = "AEO_SKAN";
inline constexpr const char* PLAY_TIME = "AEO_PTIME";
inline constexpr const char* SESSION = "AEO_SESS";
// The text says "LEVEL" and leaves out the clearing. It is not the event "cleared_level", which
// carries the level's number.
inline constexpr const char* CLEAR_LEVEL = "AEO_LEVEL";
inline constexpr const char* CONTINUE = "AEO_CONT";
// This text and the next are abbreviations too: INTERSTITIAL is sent as "AEO_INADS", VIDEO as
// "AEO_RVADS".
inline constexpr const char* INTERSTITIAL = "AEO_INADS";
inline constexpr const char* VIDEO = "AEO_RVADS";
inline constexpr const char* PURCHASE = "AEO_PURCHASE";
// Gaining and using are counted apart, "AEO_GETC" and "AEO_USEC", so neither is a balance.
inline constexpr const char* GAIN_COIN_PRICE = "AEO_GETC";
inline constexpr const char* USE_COIN_PRICE = "AEO_USEC";
// From here to the end of this namespace the counters have no counterpart in AEO_CV30_Events; nor
// has FIRSTDAY_PLAY_TIME.
inline constexpr const char* PREMIUMPASS_PURCHASE = "AEO_PREMIUMPASS_PURCHASE";
inline constexpr const char* STARTER_BUNDLE_PURCHASE = "AEO_STARTER_BUNDLE_PURCHASE";
inline constexpr const char* NEW_HARD_LEVEL_BUNDLE_PURCHASE = "AEO_NEW_HARD_LEVEL_BUNDLE_PURCHASE";
// An identifier can't begin with a digit, hence COINS_500 here and "500_COINS" in the text.
inline constexpr const char* COINS_500_PURCHASE = "AEO_500_COINS_PURCHASE";
inline constexpr const char* USE_ITEM = "AEO_USE_ITEM";
}  // namespace AEO_Events

// What the first day tells of the value of the first thirty.
namespace AEO_CV30_Events {
// Each text here is the one of the same identifier in AEO_Events with "_CV30" behind it:
// "AEO_PTIME" becomes "AEO_PTIME_CV30". Keep the two in step when one is changed.
inline constexpr const char* PLAY_TIME = "AEO_PTIME_CV30";
inline constexpr const char* SESSION = "AEO_SESS_CV30";
inline constexpr const char* CLEAR_LEVEL = "AEO_LEVEL_CV30";
inline constexpr const char* CONTINUE = "AEO_CONT_CV30";
inline constexpr const char* INTERSTITIAL = "AEO_INADS_CV30";
inline constexpr const char* VIDEO = "AEO_RVADS_CV30";
inline constexpr const char* PURCHASE = "AEO_PURCHASE_CV30";
inline constexpr const char* GAIN_COIN_PRICE = "AEO_GETC_CV30";
inline constexpr const char* USE_COIN_PRICE = "AEO_USEC_CV30";
}  // namespace AEO_CV30_Events

// Wallet and store.
namespace IAP_Events {
// Five of these texts begin with "Mercan_"; PURCHASE and INITIALIZED don't, so a filter on that
// prefix misses them.
inline constexpr const char* USE = "Mercan_Use";
inline constexpr const char* BUY = "Mercan_Buy";
inline constexpr const char* EARN = "Mercan_Earn";
inline constexpr const char* PREPARE_STORE = "Mercan_PrepareStore";
// The same text as FirRecommendEvents::PURCHASE. Whoever receives both can't tell them apart by
// name, and changing one alone splits the count.
inline constexpr const char* PURCHASE = "purchase";
inline constexpr const char* RESTORE = "Mercan_Restore";
inline constexpr const char* INITIALIZED = "IAPHelper_Initialized";
}  // namespace IAP_Events

// The names that the cloud service recommends.
namespace FirRecommendEvents {
// Each text here is its identifier in lower case. Firebase knows these events by their exact
// spelling; a name that differs in one letter is taken as a custom event and is missing from the
// reports made for the known ones.
inline constexpr const char* AD_IMPRESSION = "ad_impression";
inline constexpr const char* EARN_VIRTUAL_CURRENCY = "earn_virtual_currency";
inline constexpr const char* JOIN_GROUP = "join_group";
inline constexpr const char* LOGIN = "login";
inline constexpr const char* PURCHASE = "purchase";
inline constexpr const char* REFUND = "refund";
inline constexpr const char* SEARCH = "search";
inline constexpr const char* SELECT_CONTENT = "select_content";
inline constexpr const char* SHARE = "share";
inline constexpr const char* SIGN_UP = "sign_up";
// The counterpart of "earn_virtual_currency". The wallet's own "Mercan_Use" and "Mercan_Earn" are
// different events.
inline constexpr const char* SPEND_VIRTUAL_CURRENCY = "spend_virtual_currency";
inline constexpr const char* TUTORIAL_BEGIN = "tutorial_begin";
inline constexpr const char* TUTORIAL_COMPLETE = "tutorial_complete";
inline constexpr const char* ADD_PAYMENT_INFO = "add_payment_info";
inline constexpr const char* ADD_SHIPPING_INFO = "add_shipping_info";
inline constexpr const char* ADD_TO_CART = "add_to_cart";
inline constexpr const char* ADD_TO_WISHLIST = "add_to_wishlist";
inline constexpr const char* BEGIN_CHECKOUT = "begin_checkout";
inline constexpr const char* GENERATE_LEAD = "generate_lead";
inline constexpr const char* REMOVE_FROM_CART = "remove_from_cart";
inline constexpr const char* SELECT_ITEM = "select_item";
inline constexpr const char* SELECT_PROMOTION = "select_promotion";
inline constexpr const char* VIEW_CART = "view_cart";
inline constexpr const char* VIEW_ITEM = "view_item";
inline constexpr const char* VIEW_ITEM_LIST = "view_item_list";
inline constexpr const char* VIEW_PROMOTION = "view_promotion";
// Not to be mixed up with "enter_level" and "cleared_level" above: those have the number in the
// name, these are one name for all levels.
inline constexpr const char* LEVEL_END = "level_end";
inline constexpr const char* LEVEL_START = "level_start";
inline constexpr const char* LEVEL_UP = "level_up";
inline constexpr const char* POST_SCORE = "post_score";
inline constexpr const char* UNLOCK_ACHIEVEMENT = "unlock_achievement";
}  // namespace FirRecommendEvents

// Events and parameters of the attribution service.
namespace AFInAppEvents {
// Names of events and keys of parameters share this namespace, so an identifier does not show
// which it is. AppsFlyer takes "af_level_achieved" as an event and "af_level" as a parameter that
// goes with it.
inline constexpr const char* LEVEL_ACHIEVED = "af_level_achieved";
inline constexpr const char* ADD_PAYMENT_INFO = "af_add_payment_info";
inline constexpr const char* ADD_TO_CART = "af_add_to_cart";
// The identifier has WISH_LIST, the text "wishlist" in one word; in FirRecommendEvents the
// identifier is ADD_TO_WISHLIST.
inline constexpr const char* ADD_TO_WISH_LIST = "af_add_to_wishlist";
inline constexpr const char* COMPLETE_REGISTRATION = "af_complete_registration";
// The service's own wording: "completion" here, "tutorial_complete" for the cloud service. One
// can't be made from the other by adding "af_".
inline constexpr const char* TUTORIAL_COMPLETION = "af_tutorial_completion";
inline constexpr const char* INITIATED_CHECKOUT = "af_initiated_checkout";
inline constexpr const char* PURCHASE = "af_purchase";
inline constexpr const char* RATE = "af_rate";
inline constexpr const char* SEARCH = "af_search";
// Singular in the identifier, plural in the text.
inline constexpr const char* SPENT_CREDIT = "af_spent_credits";
inline constexpr const char* ACHIEVEMENT_UNLOCKED = "af_achievement_unlocked";
inline constexpr const char* CONTENT_VIEW = "af_content_view";
inline constexpr const char* TRAVEL_BOOKING = "af_travel_booking";
inline constexpr const char* SHARE = "af_share";
inline constexpr const char* INVITE = "af_invite";
inline constexpr const char* LOGIN = "af_login";
inline constexpr const char* RE_ENGAGE = "af_re_engage";
inline constexpr const char* UPDATE = "af_update";
inline constexpr const char* OPENED_FROM_PUSH_NOTIFICATION = "af_opened_from_push_notification";
inline constexpr const char* LOCATION_CHANGED = "af_location_changed";
inline constexpr const char* LOCATION_COORDINATES = "af_location_coordinates";
inline constexpr const char* ORDER_ID = "af_order_id";
inline constexpr const char* LEVEL_CLEAR = "af_level_clear";
// The number is part of a fixed name here, unlike "cleared_level", which gets its number added.
inline constexpr const char* LEVEL3_CLEAR = "af_level3_clear";
// Has no "af_" in front, unlike its neighbours.
inline constexpr const char* IMPRESSION = "impression";
inline constexpr const char* AD_CLICKED = "af_ad_clicked";
inline constexpr const char* LEVEL = "af_level";
inline constexpr const char* SCORE = "af_score";
inline constexpr const char* SUCCESS = "af_success";
inline constexpr const char* PRICE = "af_price";
inline constexpr const char* CONTENT_TYPE = "af_content_type";
inline constexpr const char* CONTENT_ID = "af_content_id";
inline constexpr const char* CONTENT_LIST = "af_content_list";
inline constexpr const char* CURRENCY = "af_currency";
inline constexpr const char* QUANTITY = "af_quantity";
inline constexpr const char* REGISTRATION_METHOD = "af_registration_method";
inline constexpr const char* PAYMENT_INFO_AVAILABLE = "af_payment_info_available";
inline constexpr const char* MAX_RATING_VALUE = "af_max_rating_value";
inline constexpr const char* RATING_VALUE = "af_rating_value";
inline constexpr const char* SEARCH_STRING = "af_search_string";
inline constexpr const char* DATE_A = "af_date_a";
inline constexpr const char* DATE_B = "af_date_b";
inline constexpr const char* DESTINATION_A = "af_destination_a";
inline constexpr const char* DESTINATION_B = "af_destination_b";
inline constexpr const char* DESCRIPTION = "af_description";
inline constexpr const char* CLASS = "af_class";
inline constexpr const char* EVENT_START = "af_event_start";
inline constexpr const char* EVENT_END = "af_event_end";
// Shortened in the text, as is "af_long" below.
inline constexpr const char* LATITUDE = "af_lat";
inline constexpr const char* LONGITUDE = "af_long";
inline constexpr const char* CUSTOMER_USER_ID = "af_customer_user_id";
inline constexpr const char* VALIDATED = "af_validated";
// AppsFlyer counts revenue from this parameter; "af_price" is merely told along with the event.
inline constexpr const char* REVENUE = "af_revenue";
inline constexpr const char* RECEIPT_ID = "af_receipt_id";
// Ten free places, counted from 1 in both identifier and text.
inline constexpr const char* PARAM_1 = "af_param_1";
inline constexpr const char* PARAM_2 = "af_param_2";
inline constexpr const char* PARAM_3 = "af_param_3";
inline constexpr const char* PARAM_4 = "af_param_4";
inline constexpr const char* PARAM_5 = "af_param_5";
inline constexpr const char* PARAM_6 = "af_param_6";
inline constexpr const char* PARAM_7 = "af_param_7";
inline constexpr const char* PARAM_8 = "af_param_8";
inline constexpr const char* PARAM_9 = "af_param_9";
inline constexpr const char* PARAM_10 = "af_param_10";
inline constexpr const char* TOTAL_CLEAR_COUNT = "af_total_clear_count";
// These last five begin with "ad_" and not "af_". Their identifiers are very general, one more
// reason to write the namespace out.
inline constexpr const char* TYPE = "ad_type";
inline constexpr const char* NETWORK = "ad_network";
inline constexpr const char* ZONE = "ad_zone";
inline constexpr const char* STATUS = "ad_status";
inline constexpr const char* DELAY = "ad_delay";
}  // namespace AFInAppEvents

}  // namespace analytics::Constants
