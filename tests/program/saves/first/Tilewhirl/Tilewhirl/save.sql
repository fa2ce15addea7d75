PRAGMA application_id = 1464300404;
BEGIN TRANSACTION;
CREATE TABLE settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID;
INSERT INTO "settings" VALUES('ChallengeData','');
INSERT INTO "settings" VALUES('ChallengeTrackerLoginNext','2027-03-02T09:00:03.456334Z');
INSERT INTO "settings" VALUES('ChallengeTrackerLoginStart','2027-03-01T09:00:03.456334Z');
INSERT INTO "settings" VALUES('GameEventsDataV2','[]');
INSERT INTO "settings" VALUES('InstallApp_SavedGameNetwork','[{"name":"Lexomire","package_name":"games.lexomire","asset":"lexomire.png"},{"name":"Pocketril","package_name":"games.pocketril","asset":"pocketril.png"},{"name":"Quizline","package_name":"games.quizline","asset":"quizline.png"},{"name":"Groveline","package_name":"games.groveline","asset":"groveline.png"},{"name":"Pawlexa","package_name":"games.pawlexa","asset":"pawlexa.png"},{"name":"Saywheel","package_name":"games.saywheel","asset":"saywheel.png"},{"name":"Pairsnap","package_name":"games.pairsnap","asset":"pairsnap.png"},{"name":"Timberlyn","package_name":"games.timberlyn","asset":"timberlyn.png"},{"name":"Larderlux","package_name":"games.larderlux","asset":"larderlux.png"}]');
INSERT INTO "settings" VALUES('Language','en');
INSERT INTO "settings" VALUES('LastCoinSpent','2027-03-01T09:00:21.1897028Z');
INSERT INTO "settings" VALUES('LastGemSpent','0001-01-01T00:00:00Z');
INSERT INTO "settings" VALUES('ab_curr_coll_bns','0');
INSERT INTO "settings" VALUES('ab_curr_coll_box','[]');
INSERT INTO "settings" VALUES('ab_curr_coll_ind',0);
INSERT INTO "settings" VALUES('ab_curr_coll_prg','[]');
INSERT INTO "settings" VALUES('ab_curr_coll_wrd','[]');
INSERT INTO "settings" VALUES('ab_curr_lng','');
INSERT INTO "settings" VALUES('ab_next_lvl',0);
INSERT INTO "settings" VALUES('ab_tot_coll_com',0);
INSERT INTO "settings" VALUES('ab_tot_red',0);
INSERT INTO "settings" VALUES('ads_last_clicked_time','0001-01-01T00:00:00Z');
INSERT INTO "settings" VALUES('ads_not_clicked',0);
INSERT INTO "settings" VALUES('ads_segment','');
INSERT INTO "settings" VALUES('apple_user_id','');
INSERT INTO "settings" VALUES('asked_on_visit',1);
INSERT INTO "settings" VALUES('balances_by_device','{"uia-ELJTDGVAYOJP MEZBKLDCBGZX 181703441":{"player_credits":-60,"count":1,"by":["a587",0],"before":{}}}');
INSERT INTO "settings" VALUES('balances_by_id','{"price set 7b88c7798fbb68fcad6793a0":{"player_credits":740,"by":["a587",0]}}');
INSERT INTO "settings" VALUES('balloon_appeared',0);
INSERT INTO "settings" VALUES('balloon_tapped',0);
INSERT INTO "settings" VALUES('bonusRewardPoints',0);
INSERT INTO "settings" VALUES('c_lgv',1);
INSERT INTO "settings" VALUES('categories','{}');
INSERT INTO "settings" VALUES('ch_no_hnts',0);
INSERT INTO "settings" VALUES('dc_hnts',0);
INSERT INTO "settings" VALUES('dc_stars',0);
INSERT INTO "settings" VALUES('dct_seen',0);
INSERT INTO "settings" VALUES('deeds_by_device','{"uia-ELJTDGVAYOJP MEZBKLDCBGZX 181703441":4}');
INSERT INTO "settings" VALUES('deeds_here',4);
INSERT INTO "settings" VALUES('defs_seen',0);
INSERT INTO "settings" VALUES('fb_access_token','1:nCGdR+WrFz4LPaASOspHbsm9ikahB/z8gn0ulg==');
INSERT INTO "settings" VALUES('free_hnts',0);
INSERT INTO "settings" VALUES('ftux_tracking','False');
INSERT INTO "settings" VALUES('g_mult',-1.0);
INSERT INTO "settings" VALUES('goal_daily_chal',0);
INSERT INTO "settings" VALUES('goal_extra_words',0);
INSERT INTO "settings" VALUES('goal_friend_invite',0);
INSERT INTO "settings" VALUES('goal_golden_curr',0);
INSERT INTO "settings" VALUES('goal_twitter_post',0);
INSERT INTO "settings" VALUES('goal_use_hints',0);
INSERT INTO "settings" VALUES('gotd_days_seen_wo_installation',0);
INSERT INTO "settings" VALUES('gotd_dont_show_until','0001-01-01T00:00:00Z');
INSERT INTO "settings" VALUES('gotd_last_shown_time','0001-01-01T00:00:00Z');
INSERT INTO "settings" VALUES('guild_id',-1);
INSERT INTO "settings" VALUES('hasGoldenTicketSub','False');
INSERT INTO "settings" VALUES('hasSilverTicketSub','False');
INSERT INTO "settings" VALUES('hnts_used_ch',0);
INSERT INTO "settings" VALUES('iap_buyers','["f41062c359e77f6edc7a0c32"]');
INSERT INTO "settings" VALUES('iap_set_aside','{"id_credits2":{"id":"id_credits2","vipApplied":false,"vipAddedCredits":0,"vipAddedGems":0,"vipAddedGoldenCurrency":0,"vipLevel":0,"vipContribution":0,"vipFriendsGiftAmount":0,"clubsApplied":false,"clubsContribution":0,"price":"$2.99","sale_price":2.99,"targetSalePrice":0,"trackerPurchasePoint":1,"ltoModifier":"kvq_default","extraInfo":"","purchaseScale":-1,"defaultPackage":-1,"promoType":"","isSubscription":false,"PurchaseInstructions":[2],"_PurchaseTrackingInfo":{},"rewards":{"credits":720,"gems":0,"pets_food":0,"golden_currency":0,"dice_rolls":0,"keys":0,"spins":0},"PrePurchaseUserInfo":{"total_purchase":0,"total_credits":-1},"Sku":"credits2","originalPrice":null,"extras":null}}');
INSERT INTO "settings" VALUES('iap_unresolved','{
  "id": "id_credits2",
  "vipApplied": false,
  "vipAddedCredits": 0,
  "vipAddedGems": 0,
  "vipAddedGoldenCurrency": 0,
  "vipLevel": 0,
  "vipContribution": 0,
  "vipFriendsGiftAmount": 0,
  "clubsApplied": false,
  "clubsContribution": 0,
  "price": "$2.99",
  "sale_price": 2.99,
  "targetSalePrice": 0,
  "trackerPurchasePoint": 1,
  "ltoModifier": "kvq_default",
  "extraInfo": "",
  "purchaseScale": -1,
  "defaultPackage": -1,
  "promoType": "",
  "isSubscription": false,
  "PurchaseInstructions": [
    2
  ],
  "_PurchaseTrackingInfo": {},
  "rewards": {
    "credits": 720,
    "gems": 0,
    "pets_food": 0,
    "golden_currency": 0,
    "dice_rolls": 0,
    "keys": 0,
    "spins": 0
  },
  "PrePurchaseUserInfo": {
    "total_purchase": 0,
    "total_credits": -1
  },
  "Sku": "credits2",
  "originalPrice": null,
  "extras": null
}
');
INSERT INTO "settings" VALUES('imported_user','False');
INSERT INTO "settings" VALUES('inst_mg_deeplink','False');
INSERT INTO "settings" VALUES('is_master',0);
INSERT INTO "settings" VALUES('is_officer',0);
INSERT INTO "settings" VALUES('is_pending',0);
INSERT INTO "settings" VALUES('keystash_password','31595380651975340754966414371027289491395727618934828244164056132020859666134');
INSERT INTO "settings" VALUES('knob:ad_display','{"android_playerLevel_gotw":1000000,"video_ads":{"enabled":true,"level":3},"banner_ads":{"enabled":true,"level":26},"interstitial_ads":{"on_level":{"enabled":false}},"android_app_rating_level":-1}');
INSERT INTO "settings" VALUES('knob:gameplay','{"push_notification_lifecycle":true,"http_tracker":true}');
INSERT INTO "settings" VALUES('knob:generic_notifications','{"lexomire_notifications":{"free_hint_48_enable":true,"free_hint_1_enable":true,"daily_bonus_enable":true,"post_ad_enable":true,"level_answer_enabled":true,"dc_morning_reminder_enable":true,"dc_evening_reminder_enable":true}}');
INSERT INTO "settings" VALUES('knob:sales_logic','{"wgwaterfall_level":25,"wgwaterfall_ooc":true}');
INSERT INTO "settings" VALUES('knob:update_prompt','{"android_version_code":"1.1.0 force"}');
INSERT INTO "settings" VALUES('knob:word_gameplay','{"fh_l":33,"s_p":{"lvl":38},"p_b":{"en":true},"pb_iap":{"non":{"g":{"l":100,"m":230,"h":450}},"l1":{"g":{"l":150,"m":300,"h":600}},"l2":{"g":{"l":400,"m":700,"h":1200}},"l3":{"g":{"l":1000,"m":1600,"h":2500}}},"sb_iap":{"non":{"g":120},"l1":{"g":200},"l2":{"g":500},"l3":{"g":1200}},"ecrem":5,"ags":{"rew":25,"lvl":25,"fly_frq":7,"goals":{"hnts":{"init":3,"inc":1,"max":15},"apls":{"init":100,"inc":50,"max":2500},"dc":{"init":1,"inc":1,"max":5},"fi":{"init":1,"inc":1,"max":5,"m_d":7,"d":3},"tw":{"init":1,"inc":1,"max":5,"m_d":7,"d":3}}},"mo_ga":{"lvl":45,"c_days":1,"np_del":21,"p_del":28},"h_s":{"cat_sbl":true},"adv_d_l":8,"adv_r_l":18,"lgv":2,"lws":true,"wd_fl":3,"h_d_l":[180,210,240,270,300,330,362,392,422,452,482,512,542],"c_w":{"ul":9999},"r_lwm":10,"hint_cost":60,"hint_tutorial_level":5,"fht":{"fl":10},"db_ftux":{"lvl":1000000},"ec_l":-1,"ac_l":-1,"db_ulvl":1000000,"fr_in":{"FI FTUX":1000000,"Rcmd Lvl":1000000},"lt_sb":{"sch":[{"d":"02/17/2027","du":"5"},{"d":"02/24/2027","du":"5"},{"d":"03/03/2027","du":"5"},{"d":"03/10/2027","du":"5"},{"d":"03/17/2027","du":"5"},{"d":"03/24/2027","du":"5"},{"d":"03/31/2027","du":"5"}]},"lt_sb_v2":{"sch":[{"d":"02/17/2027","du":"5"},{"d":"02/24/2027","du":"5"},{"d":"03/03/2027","du":"5"},{"d":"03/10/2027","du":"5"},{"d":"03/17/2027","du":"5"},{"d":"03/24/2027","du":"5"},{"d":"03/31/2027","du":"5"}]},"cat":{"ltc":[{"id":26,"start_date":"2028-01-31","duration":21},{"id":18,"start_date":"2027-03-01","duration":92},{"id":19,"start_date":"2027-06-01","duration":92},{"id":25,"start_date":"2027-06-20","duration":21},{"id":27,"start_date":"2027-08-10","duration":35},{"id":20,"start_date":"2027-09-01","duration":91},{"id":22,"start_date":"2027-10-10","duration":23},{"id":24,"start_date":"2027-11-08","duration":23},{"id":23,"start_date":"2027-12-01","duration":37},{"id":21,"start_date":"2027-12-01","duration":90}]}}');
INSERT INTO "settings" VALUES('kvq_mini_dplnk',1);
INSERT INTO "settings" VALUES('largest_word_streak',0);
INSERT INTO "settings" VALUES('last_here','03/01/2027 09:00:07');
INSERT INTO "settings" VALUES('last_seen_date','unknown');
INSERT INTO "settings" VALUES('leagues_last_cont_day','03/01/2027 00:00:00');
INSERT INTO "settings" VALUES('ledger_device','uia-ELJTDGVAYOJP MEZBKLDCBGZX 181703441');
INSERT INTO "settings" VALUES('lt_extra_word_apples',0);
INSERT INTO "settings" VALUES('lvls_post_purch',-1);
INSERT INTO "settings" VALUES('mg_ads_ct',0);
INSERT INTO "settings" VALUES('mg_coins_rwd','0');
INSERT INTO "settings" VALUES('mg_hnts_ct',0);
INSERT INTO "settings" VALUES('mg_play_ct',0);
INSERT INTO "settings" VALUES('mystery_gift_received','False');
INSERT INTO "settings" VALUES('network_purchaser','false');
INSERT INTO "settings" VALUES('no_ads_end','0001-01-01T00:00:00Z');
INSERT INTO "settings" VALUES('numSubscriptionPurchases',0);
INSERT INTO "settings" VALUES('numSubscriptionPurchasesSilver',0);
INSERT INTO "settings" VALUES('numTrialSubs',0);
INSERT INTO "settings" VALUES('numTrialSubsSilver',0);
INSERT INTO "settings" VALUES('old_support_id','');
INSERT INTO "settings" VALUES('orders_open','1:f0182y7VCZu6WBS+U47bCHQq6Lo8lJeilgqADGms');
INSERT INTO "settings" VALUES('paid_open','{"price uia-ELJTDGVAYOJP MEZBKLDCBGZX 181703441|1|1803891621189-7":{"what":"zvt_level_status","player_credits":60,"by":["a587",0]}}');
INSERT INTO "settings" VALUES('player_bucket','A');
INSERT INTO "settings" VALUES('player_cached_uia','ELJTDGVAYOJP');
INSERT INTO "settings" VALUES('player_client_created',1);
INSERT INTO "settings" VALUES('player_created_at','2027-02-28T09:00:00.0347295Z');
INSERT INTO "settings" VALUES('player_credits','1180');
INSERT INTO "settings" VALUES('player_email','');
INSERT INTO "settings" VALUES('player_experience','0');
INSERT INTO "settings" VALUES('player_gdpr_consent','False');
INSERT INTO "settings" VALUES('player_gems',14);
INSERT INTO "settings" VALUES('player_id','f41062c359e77f6edc7a0c32');
INSERT INTO "settings" VALUES('player_is_lapsing_non_purchaser','False');
INSERT INTO "settings" VALUES('player_is_lapsing_purchaser','False');
INSERT INTO "settings" VALUES('player_is_troll','False');
INSERT INTO "settings" VALUES('player_last_daily_amount',0);
INSERT INTO "settings" VALUES('player_last_daily_credits','0001-01-01T00:00:00Z');
INSERT INTO "settings" VALUES('player_last_item_price',0.0);
INSERT INTO "settings" VALUES('player_last_item_purchased',' ');
INSERT INTO "settings" VALUES('player_last_purchase','0001-01-01T00:00:00Z');
INSERT INTO "settings" VALUES('player_last_purchase_price',0.0);
INSERT INTO "settings" VALUES('player_level',46);
INSERT INTO "settings" VALUES('player_levels_removed',0);
INSERT INTO "settings" VALUES('player_lifetime_plays',0);
INSERT INTO "settings" VALUES('player_max_item_purchased',' ');
INSERT INTO "settings" VALUES('player_no_ads',1);
INSERT INTO "settings" VALUES('player_num_ad_clicks',0);
INSERT INTO "settings" VALUES('player_num_purchase',0);
INSERT INTO "settings" VALUES('player_offline_fb_id','');
INSERT INTO "settings" VALUES('player_online_fb_id','');
INSERT INTO "settings" VALUES('player_overrides_taken','["7b88c7798fbb68fcad6793a0"]');
INSERT INTO "settings" VALUES('player_pet_food',3);
INSERT INTO "settings" VALUES('player_profile_avatar_id',5);
INSERT INTO "settings" VALUES('player_profile_location','');
INSERT INTO "settings" VALUES('player_profile_name','Cunning Koala');
INSERT INTO "settings" VALUES('player_promoted_games','{}');
INSERT INTO "settings" VALUES('player_restored_transactions',0);
INSERT INTO "settings" VALUES('player_same_purchases','True');
INSERT INTO "settings" VALUES('player_stars',0);
INSERT INTO "settings" VALUES('player_stats','{"device_version_code":"702328744"}');
INSERT INTO "settings" VALUES('player_support','F41062C3');
INSERT INTO "settings" VALUES('player_total_free_credits_collected','0');
INSERT INTO "settings" VALUES('player_total_purchased',0.0);
INSERT INTO "settings" VALUES('player_transactions_average_amount',0.0);
INSERT INTO "settings" VALUES('player_uuid','uia-ELJTDGVAYOJP');
INSERT INTO "settings" VALUES('pp_adv_l',0);
INSERT INTO "settings" VALUES('pp_credits_purchas','0');
INSERT INTO "settings" VALUES('pp_gems_spent',0);
INSERT INTO "settings" VALUES('pp_grid_size',10.0);
INSERT INTO "settings" VALUES('pp_skp_t','False');
INSERT INTO "settings" VALUES('prefs_review_time','1:KDYI7wxjyEfx43YAydZCEegzY9NqocDpGp3lqFWz66Bqh6oIvBXFKND2kf5y7UA=');
INSERT INTO "settings" VALUES('profile_avatar_changes',0);
INSERT INTO "settings" VALUES('profile_name_changes',0);
INSERT INTO "settings" VALUES('runkit_crashed',1);
INSERT INTO "settings" VALUES('save_builds_on','["uia-ELJTDGVAYOJP MEZBKLDCBGZX 181703441|1|1803891600334-2","uia-ELJTDGVAYOJP MEZBKLDCBGZX 181703441|1|1803891605906-3","uia-ELJTDGVAYOJP MEZBKLDCBGZX 181703441|1|1803891606023-4","uia-ELJTDGVAYOJP MEZBKLDCBGZX 181703441|1|1803891606056-5","uia-ELJTDGVAYOJP MEZBKLDCBGZX 181703441|1|1803891607889-6","uia-ELJTDGVAYOJP MEZBKLDCBGZX 181703441|2|1803891625539-8","uia-ELJTDGVAYOJP MEZBKLDCBGZX 181703441|2|1803891628573-9"]');
INSERT INTO "settings" VALUES('save_deeds',4);
INSERT INTO "settings" VALUES('save_deeds_device','uia-ELJTDGVAYOJP MEZBKLDCBGZX 181703441');
INSERT INTO "settings" VALUES('seen_freehint',1);
INSERT INTO "settings" VALUES('server_time','{"boot":"another-start.0","device":"2027-03-01T09:00:29.6563864Z","utc":"2027-03-01T09:00:29.6563864Z","steady":"64.18:08:34.2873919","is_guess":"False","believed":"00:00:00","doubted_until":"0001-01-01T00:00:00Z","guessed_from":"0001-01-01T00:00:00Z","guessed_until":"0001-01-01T00:00:00Z","behind":"00:00:00"}');
INSERT INTO "settings" VALUES('start_requests','{"230":740040}');
INSERT INTO "settings" VALUES('story_mode_vote','None');
INSERT INTO "settings" VALUES('str_hints',0);
INSERT INTO "settings" VALUES('total_chk_hnt',0);
INSERT INTO "settings" VALUES('total_hntpck',0);
INSERT INTO "settings" VALUES('total_hnts',1);
INSERT INTO "settings" VALUES('total_ivds',0);
INSERT INTO "settings" VALUES('total_mga_hnt',0);
INSERT INTO "settings" VALUES('treasure_chest','{}');
INSERT INTO "settings" VALUES('verified_email','False');
INSERT INTO "settings" VALUES('vip_party_lifetime_purchases',0);
INSERT INTO "settings" VALUES('wg_ads_watched_cooldown','1:qe9DMEb+lDLLUIhdwe2rXv57gxm3+edvSKSUaLRN2Wq23euznZYOgQFT6AdrOb4=');
INSERT INTO "settings" VALUES('whd_pl_vars','');
INSERT INTO "settings" VALUES('word_player_iq',0.0);
INSERT INTO "settings" VALUES('www_col',0);
INSERT INTO "settings" VALUES('www_prg',-1);
INSERT INTO "settings" VALUES('www_ts',-1);
INSERT INTO "settings" VALUES('zvt_ftxu_finished','{"basic_ftux_finished":false,"tile_removed_ftux_finished":true,"random_letters_reward_ftux_finished":false,"extra_word_ftux_finished":false}');
INSERT INTO "settings" VALUES('zvt_level_status','{"grid_tiles":["{\"status\":\"DEFAULT\",\"tile\":{\"x\":0,\"y\":0,\"letter\":\"F\",\"isValid\":true,\"visited\":false,\"fwords\":2,\"removedRepeated\":false,\"words\":[\"FELL\",\"FEW\"]}}","{\"status\":\"DEFAULT\",\"tile\":{\"x\":1,\"y\":0,\"letter\":\"E\",\"isValid\":true,\"visited\":false,\"fwords\":7,\"removedRepeated\":false,\"words\":[\"AWE\",\"CAFE\",\"FELL\",\"FEW\",\"WELL\"]}}","{\"status\":\"DEFAULT\",\"tile\":{\"x\":0,\"y\":1,\"letter\":\"F\",\"isValid\":true,\"visited\":false,\"fwords\":6,\"removedRepeated\":false,\"words\":[\"AWFUL\",\"AWFULLY\",\"CAFE\",\"FELL\",\"FEW\",\"FULL\"]}}","{\"status\":\"DEFAULT\",\"tile\":{\"x\":1,\"y\":1,\"letter\":\"W\",\"isValid\":true,\"visited\":false,\"fwords\":6,\"removedRepeated\":false,\"words\":[\"AWE\",\"AWFUL\",\"AWFULLY\",\"FEW\",\"WELL\"]}}","{\"status\":\"DEFAULT\",\"tile\":{\"x\":2,\"y\":1,\"letter\":\"L\",\"isValid\":true,\"visited\":false,\"fwords\":6,\"removedRepeated\":false,\"words\":[\"AWFUL\",\"AWFULLY\",\"FELL\",\"FULL\",\"WELL\"]}}","{\"status\":\"DEFAULT\",\"tile\":{\"x\":0,\"y\":2,\"letter\":\"A\",\"isValid\":true,\"visited\":false,\"fwords\":4,\"removedRepeated\":false,\"words\":[\"AWE\",\"AWFUL\",\"AWFULLY\",\"CAFE\"]}}","{\"status\":\"DEFAULT\",\"tile\":{\"x\":1,\"y\":2,\"letter\":\"U\",\"isValid\":true,\"visited\":false,\"fwords\":3,\"removedRepeated\":false,\"words\":[\"AWFUL\",\"AWFULLY\",\"FULL\"]}}","{\"status\":\"REMOVED\",\"tile\":{\"x\":2,\"y\":2,\"letter\":\"C\",\"isValid\":true,\"visited\":false,\"fwords\":0,\"removedRepeated\":false,\"words\":[]}}","{\"status\":\"DEFAULT\",\"tile\":{\"x\":3,\"y\":2,\"letter\":\"L\",\"isValid\":true,\"visited\":false,\"fwords\":5,\"removedRepeated\":false,\"words\":[\"AWFULLY\",\"FELL\",\"FULL\",\"WELL\"]}}","{\"status\":\"DEFAULT\",\"tile\":{\"x\":1,\"y\":3,\"letter\":\"C\",\"isValid\":true,\"visited\":false,\"fwords\":1,\"removedRepeated\":false,\"words\":[\"CAFE\"]}}","{\"status\":\"DEFAULT\",\"tile\":{\"x\":2,\"y\":3,\"letter\":\"Y\",\"isValid\":true,\"visited\":false,\"fwords\":1,\"removedRepeated\":false,\"words\":[\"AWFULLY\"]}}"],"word_region_letters":["110","000","0000","0000","0000","0000","00100","11111","11111","0000000"],"player_level":46,"level_code":"[A,C,C,E,F,F,L,L,U,W,Y][AWE,AWFUL,AWFULLY,CAFE,CYCLE,FELL,FEW,FULL,FULLY,WELL]","tracking_level_complete":"{\"hints_used\":1,\"extra_words_found\":0,\"trial_hints_used\":0}"}');
COMMIT;
